import { buildSettings } from '@/foundation/buildSettings';

/** When this build was made. A save record carries the time of the build that last wrote it. */
export class TimeVersion {
  static readonly time = buildSettings.time;
}
