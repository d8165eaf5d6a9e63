/*
 * Turns an event address into a handler and decides whether a reported event fits it. The address
 * is split at its slashes into view, optional member and event; the view part goes to the shared
 * filter functions, which also do the matching. Whoever registers the handler sets its callback
 * and caller afterwards.
 */
import { log } from '@/foundation/log';
import { type Addressable, formatRoot, matchesRoot, parseRoot, type ViewFilter } from './viewFilter';

const SCHEME = 'event://';

/**
 * Once bCallerValid is false, the handler is dropped at the next event of its view instead of
 * being called.
 */
export interface ViewEventCaller {
  readonly bCallerValid: boolean;
}

/** Waits for an event of a view, as in "event://PanelItemDetail?itemId=3/buttonMerge/click". */
export class ViewEventHandler {
  callback: (() => void) | null = null;
  caller: ViewEventCaller | null = null;
  /** The address exactly as it was parsed. */
  url = '';

  constructor(
    readonly rootType: string,
    readonly context: ViewFilter | null,
    readonly varname: string | null,
    readonly event: string,
  ) {}

  static fromUrl(url: string): ViewEventHandler | null {
    if (!url.startsWith(SCHEME)) return refuse('unknown url format:', url);
    const pieces = url.slice(SCHEME.length).split('/');
    if (pieces.length === 1) return refuse('event not found!', url);
    if (pieces.length > 3) return refuse('暂不支持嵌套结构', url);

    const { rootType, context } = parseRoot(pieces[0]);
    const varname = pieces.length === 3 ? pieces[1] : null;
    const handler = new ViewEventHandler(rootType, context, varname, pieces[pieces.length - 1]);
    handler.url = url;
    return handler;
  }

  match(view: Addressable | null, varname: string | null, event: string): boolean {
    // Null and an empty name both mean the view itself.
    if (event !== this.event || (varname || null) !== (this.varname || null)) return false;
    return matchesRoot(view, this.rootType, this.context);
  }

  triggerCallback(): void {
    this.callback?.();
  }

  toUrl(): string {
    const variable = this.varname ? `/${this.varname}` : '';
    return `${SCHEME}${formatRoot(this.rootType, this.context)}${variable}/${this.event}`;
  }
}

function refuse(reason: string, url: string): null {
  log.warn(`ViewEventHandler.fromUrl ${reason}`, url);
  return null;
}
