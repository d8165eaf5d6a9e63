import { log } from '@/foundation/log';
import { type Addressable, formatRoot, matchesRoot, parseRoot, type ViewFilter } from './viewFilter';

const SCHEME = 'view://';

/** Names something on screen, as in "view://PanelItemDetail?itemId=3/buttonMerge". */
export class ViewLocator {
  constructor(
    readonly rootType: string,
    readonly context: ViewFilter | null = null,
    /** Fields to follow from the view; inside a list, the index of a child. */
    readonly paths: readonly string[] | null = null,
  ) {}

  static fromUrl(url: string): ViewLocator | null {
    if (!url.startsWith(SCHEME)) {
      log.warn('ViewLoctor.fromUrl unknown url format:', url);
      return null;
    }

    const [root, ...members] = url.slice(SCHEME.length).split('/');
    const { rootType, context } = parseRoot(root);
    return new ViewLocator(rootType, context, members.length > 0 ? members : null);
  }

  toUrl(): string {
    return [SCHEME + formatRoot(this.rootType, this.context), ...(this.paths ?? [])].join('/');
  }

  matchRoot(view: Addressable | null): boolean {
    return matchesRoot(view, this.rootType, this.context);
  }
}
