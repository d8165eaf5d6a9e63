import { PreloadAllResource } from '../loading/PreloadAllResource';

/** The preloader for offline packages, whose log lists a path once for each kind. Its user calls `init` first. */
export class OfflineGameResourcePreloader extends PreloadAllResource {
  protected static override readonly recordsEachKind = true;
}
