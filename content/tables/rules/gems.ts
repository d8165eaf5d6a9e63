import type { GEMSTONE_TYPE } from '@/config/kinds';
import { range } from './numbers';

interface Gem {
  type: GEMSTONE_TYPE;
  word: string;
  name: string;
  picture: string;
  /** What a stone of the lowest quality gives. */
  value: number;
}

/** In the order of their slots. */
export const GEMS: readonly Gem[] = [
  { type: 'HPSTEAL', word: 'HPSteal', name: '赤心石', picture: 'hpsteal', value: 0.0015 },
  { type: 'CRITICAL_RATIO', word: 'Critical', name: '锋芒石', picture: 'critical-ratio', value: 0.02 },
  { type: 'CRITICAL_DAMAGE', word: 'Damage', name: '烈阳石', picture: 'critical-damage', value: 0.06 },
  { type: 'PARRY', word: 'Parry', name: '玄盾石', picture: 'parry', value: 0.02 },
  { type: 'DAMAGE_REDUCTION', word: 'Reduction', name: '寒甲石', picture: 'damage-reduction', value: 0.0115 },
  { type: 'RAMPAGE_SPEED', word: 'Rampage', name: '惊雷石', picture: 'rampage-speed', value: 0.03 },
  { type: 'MARK_SPEED', word: 'Mark', name: '灵印石', picture: 'mark-speed', value: 0.03 },
  { type: 'BREAK_DOWN_RATIO', word: 'Break', name: '碎星石', picture: 'break-down', value: 0.023 },
  { type: 'DROP_RATIO', word: 'Drop', name: '福露石', picture: 'drop', value: 0.012 },
];

export const gemId = (gem: Gem, quality: number): string => `gemstone${gem.word}0${quality}`;

export const GEM_CHEST_LEVELS = range(1, 10);
