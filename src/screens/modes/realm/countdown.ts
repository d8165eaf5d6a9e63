/*
 * Turns a realm's start time and the configured duration into the remaining seconds and their
 * text.
 */
import { Tools } from '@/foundation/Tools';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrSecretRealm, type SecretRealmInfo } from '@/systems/mgrSecretRealm';

/** Seconds between two looks at the realm's clock. */
export const REFRESH_INTERVAL = 0.1;

export function secondsLeft(realm: SecretRealmInfo): number {
  // With a duration of 300 and 10.2 seconds gone, 289.8 becomes 290. Nothing stops the result at
  // zero: past the end it turns negative.
  return Math.ceil(mgrSecretRealm.baseConfig.duration - mgrGameTimer.secondsFrom(realm.startTime));
}

export function countdownOf(realm: SecretRealmInfo): string {
  return Tools.formatTime(secondsLeft(realm), '%M:%S');
}
