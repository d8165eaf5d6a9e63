import type { GEMSTONE_TYPE } from '@/config/kinds';
import { range, round } from './numbers';

interface Gem {
  type: GEMSTONE_TYPE;
  word: string;
  name: string;
  picture: string;
  /** By quality. */
  values: readonly number[];
}

const WORTH_OF_QUALITY = [1, 1.75, 2.6, 3.75, 5, 6.5];
/** Values are multiples of this, since 2.01% would read as a slip. */
const STEP = 0.0005;

function growing(lowest: number): number[] {
  return WORTH_OF_QUALITY.map(worth => round(STEP * Math.round((lowest * worth) / STEP), 4));
}

/**
 * What raises loot must keep its word on small piles, which are rounded down. Broken gear and relics leave two pieces
 * and more, and the realms leave tens.
 */
const MORE_SCRAP = [0.5, 1, 1.25, 1.5, 1.75, 2];
const MORE_MATERIAL = [0.1, 0.2, 0.3, 0.4, 0.5, 0.6];

/** In the order of their slots. */
export const GEMS: readonly Gem[] = [
  { type: 'HPSTEAL', word: 'HPSteal', name: '赤心石', picture: 'hpsteal', values: growing(0.0015) },
  { type: 'CRITICAL_RATIO', word: 'Critical', name: '锋芒石', picture: 'critical-ratio', values: growing(0.02) },
  { type: 'CRITICAL_DAMAGE', word: 'Damage', name: '烈阳石', picture: 'critical-damage', values: growing(0.06) },
  { type: 'PARRY', word: 'Parry', name: '玄盾石', picture: 'parry', values: growing(0.02) },
  { type: 'DAMAGE_REDUCTION', word: 'Reduction', name: '寒甲石', picture: 'damage-reduction', values: growing(0.0115) },
  { type: 'RAMPAGE_SPEED', word: 'Rampage', name: '惊雷石', picture: 'rampage-speed', values: growing(0.03) },
  { type: 'MARK_SPEED', word: 'Mark', name: '灵印石', picture: 'mark-speed', values: growing(0.03) },
  { type: 'BREAK_DOWN_RATIO', word: 'Break', name: '碎星石', picture: 'break-down', values: MORE_SCRAP },
  { type: 'DROP_RATIO', word: 'Drop', name: '福禄石', picture: 'drop', values: MORE_MATERIAL },
];

export const gemId = (gem: Gem, quality: number): string => `gemstone${gem.word}0${quality}`;

export const GEM_CHEST_LEVELS = range(1, 10);
