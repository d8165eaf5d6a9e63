/*
 * Constants fixed for one build, laid over the framework's own: static inheritance lets a reader
 * of `Global` also reach the bus shortcuts and the development flag of `GlobalBase`.
 */
import { buildSettings } from './buildSettings';
import { GlobalBase, ResolutionAdapterMode } from './GlobalBase';

/** The constants of this build. */
export class Global extends GlobalBase {
  static readonly BUILD_CHANNEL = 'v1_android_release_publish1';
  static readonly BUILD_VERSION = 12;
  static readonly BUILD_HASH = buildSettings.hash;

  static readonly RESOLUTION_CONFIG = {
    minWidth: 720,
    minHeight: 1280,
    maxWidth: 960,
    maxHeight: 1680,
    adapterMode: ResolutionAdapterMode.edge,
    edgeViewUrl: 'ui://base/CustomScreenEdge',
  };

  /** The key of the save record in local storage. */
  static readonly RECORD_DATA_KEY = 'vesqora';

  /**
   * FairyGUI draws a higher order above a lower one, so these steps of 100 decide what covers
   * what.
   */
  static readonly FGUI_SORTING_ORDER_PANEL = 1100;
  static readonly FGUI_SORTING_ORDER_TIP = 1200;
  static readonly FGUI_SORTING_ORDER_NATIVE_BANNER = 1300;
  static readonly FGUI_SORTING_ORDER_NATIVE_AD = 1400;
  static readonly FGUI_SORTING_ORDER_CLOSE_PROMPT = 1500;
  static readonly FGUI_SORTING_ORDER_WARP = 1600;
}
