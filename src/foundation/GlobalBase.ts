import { buildSettings } from './buildSettings';
import { MsgHandler } from './MsgHandler';

/** What the view manager does with a screen beyond the design limits: stretch the area, or cover the rest. */
export enum ResolutionAdapterMode {
  extension = 0,
  edge = 1,
}

/** The framework's constants, and a short way to the bus. */
export class GlobalBase {
  static readonly FRAMEWORK_VERSION = '3.6.0';
  /** Seconds between two updates of a channel slot. */
  static readonly CHANNEL_SLOT_UPDATE_GAP = 0.1;

  static readonly sendMsg = MsgHandler.sendMsg;
  static readonly registerListeners = MsgHandler.registerListeners;
  static readonly removeAllListeners = MsgHandler.removeAllListeners;

  /** True under the development server, false in every built package. */
  static get B_DEV_MODE(): boolean {
    return buildSettings.isDevelopment;
  }
}
