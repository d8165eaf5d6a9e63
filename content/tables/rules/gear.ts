import type { EQUIPMENT_PART } from '@/config/Const';
import type { AttributePair } from '@/config/tables/hero';
import { round } from './numbers';

interface GearPart {
  id: EQUIPMENT_PART;
  name: string;
  nouns: [plain: string, fine: string];
  /** Only for a part that does not show on the hero. The others take the icon of their fashion. */
  icon?: string;
  /** A `BASE_` line is a share of the piece's worth; any other is the value for each step of quality. */
  lines: AttributePair[];
}

export const GEAR_PARTS: readonly GearPart[] = [
  {
    id: 'WEAPON',
    name: '武器',
    nouns: ['剑', '宝剑'],
    lines: [
      ['BASE_ATTACK_RATIO', 1],
      ['CRITICAL_RATIO', 0.024],
      ['CRITICAL_DAMAGE', 0.075],
    ],
  },
  {
    id: 'HEADWEAR',
    name: '头饰',
    nouns: ['发带', '战盔'],
    lines: [
      ['BASE_DEFENSE_RATIO', 0.5],
      ['BASE_HP_RATIO', 0.5],
    ],
  },
  {
    id: 'TOP',
    name: '上衣',
    nouns: ['衫', '战甲'],
    lines: [
      ['BASE_DEFENSE_RATIO', 0.75],
      ['BASE_HP_RATIO', 0.5],
      ['DAMAGE_REDUCTION', 0.01],
    ],
  },
  {
    id: 'BOTTOMS',
    name: '下装',
    nouns: ['裤', '裙甲'],
    lines: [
      ['BASE_DEFENSE_RATIO', 0.25],
      ['BASE_HP_RATIO', 0.5],
    ],
  },
  {
    id: 'BOOTS',
    name: '鞋子',
    nouns: ['靴', '战靴'],
    lines: [
      ['BASE_DEFENSE_RATIO', 0.5],
      ['ATTACK_SPEED', 0.02],
    ],
  },
  {
    id: 'HAND_GUARD',
    name: '护手',
    nouns: ['护手', '臂甲'],
    icon: 'art/items/item-glove',
    lines: [
      ['BASE_ATTACK_RATIO', 0.5],
      ['PARRY', 0.006],
    ],
  },
  {
    id: 'RING',
    name: '戒指',
    nouns: ['指环', '宝戒'],
    icon: 'art/items/item-ring',
    lines: [
      ['BASE_ATTACK_RATIO', 0.5],
      ['CRITICAL_DAMAGE', 0.05],
    ],
  },
  {
    id: 'NECKLACE',
    name: '项链',
    nouns: ['玉坠', '璎珞'],
    icon: 'art/items/item-necklace',
    lines: [
      ['BASE_HP_RATIO', 0.5],
      ['RAMPAGE_SPEED', 0.03],
    ],
  },
];

/** From this quality on, a piece looks like plate and has the finer noun. */
export const FINE_QUALITY = 4;

export const gearId = (part: EQUIPMENT_PART, tier: number, quality: number): string =>
  `equip_${part}_${tier}_${quality}`;

/** Certain up to +5, then five points less at each level, but never below 65 %. */
export function strengthenChance(level: number): number {
  return round(Math.max(0.65, 1 - 0.05 * Math.max(0, level - 5)), 2);
}
