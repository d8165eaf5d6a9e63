import { world } from '@/engine/world';
import { calcTimeInDay } from './calendar';

let _timeOffset = 0;

/** The device clock in seconds since the epoch, plus the offset. */
export function time(): number {
  return world.clock.now() / 1000 + _timeOffset;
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
