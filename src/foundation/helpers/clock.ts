import { world } from '@/engine/world';
import { calcTimeInDay } from './calendar';

let _timeOffset = 0;

/** The device clock in seconds since the epoch, plus the offset. */
export function time(): number {
  return world.clock.now() / 1000 + _timeOffset;
}

/** For cooldowns. One that began before the clock was set back is over, or it would last until the clock caught up. */
export function secondsSince(stamp: number): number {
  const seconds = time() - stamp;
  return seconds < 0 ? Infinity : seconds;
}

export function timeInToday(): number {
  return calcTimeInDay(time());
}

export function setTimeOffset(seconds: number): void {
  _timeOffset = seconds;
}

export function getTimeOffset(): number {
  return _timeOffset;
}
