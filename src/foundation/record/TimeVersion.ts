import { buildSettings } from '@/foundation/buildSettings';

/** When this version was committed. A save record carries the time of the version that last announced something. */
export class TimeVersion {
  static readonly time = buildSettings.time;
}
