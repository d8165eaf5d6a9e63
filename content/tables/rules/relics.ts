/*
 * Sets the numbers and texts of relics: the lightning of a core relic, which grows with quality,
 * and the traits that relics can carry. Skill traits build on that lightning and bring parameters
 * for battle, while attribute traits only raise a value. The texts are made from the same numbers,
 * and from constants of the battle code where the battle decides, so that both stay in step.
 */
import { CHAIN_JUMPS, NUMB_SECONDS } from '@/battle/fight/skills/figures';
import type { ATTRIBUTE } from '@/config/Const';
import type { ENTRY_ID } from '@/config/ids/rows';
import type { RELIC_TYPE } from '@/config/kinds';
import { FRAME_SECONDS } from '@/engine/director';
import { grown, percent, round } from './numbers';

export const relicId = (type: RELIC_TYPE, quality: number): string => `relic_${type}_${quality}`;

/** The chance and the damage factor of a core relic's lightning. */
export function boltParams(quality: number): [chance: number, factor: number] {
  // Quality counts from 1: there the chance is 0.14 and the factor 0.9, and at 6 they are 0.24 and
  // 1.4. Rounding takes off the tiny errors of decimal fractions.
  return [round(grown([0.14, 0.02], quality), 2), round(grown([0.9, 0.1], quality), 2)];
}

export function boltText(quality: number): string {
  // Quality 3 gives 0.18 and 1.1, which read "18%" and "110%".
  const [chance, factor] = boltParams(quality);
  return `攻击时有${percent(chance)}的概率落雷，造成${percent(factor)}攻击力的伤害`;
}

/** Every trait comes weak (1) and strong (2). */
export const TRAIT_STRENGTHS = [1, 2];

interface Trait {
  id: string;
  name: string;
  icon: string;
}

interface SkillTrait extends Trait {
  entryId: ENTRY_ID;
  /**
   * Strength 1 is the first list and strength 2 the second. Both need the same order, since
   * `describe` and `stacks` go by position.
   */
  params: [weak: number[], strong: number[]];
  /** The parameter that adds up over several relics. */
  stacks: number;
  describe(params: number[]): string;
}

/** The traits that are skills. These build on the core relic's lightning. */
export const SKILL_TRAITS: readonly SkillTrait[] = [
  {
    id: 'call',
    name: '雷引',
    icon: 'lightning-helix',
    entryId: 'SKILL_THUNDER_EXTRA_RATIO',
    params: [[0.02], [0.04]],
    stacks: 0,
    describe: ([chance]) => `落雷的概率提高${percent(chance)}`,
  },
  {
    id: 'brand',
    name: '雷印',
    icon: 'heavy-lightning',
    entryId: 'SKILL_THUNDER_MARK_STACKING',
    params: [
      [5, 0.01],
      [10, 0.01],
    ],
    stacks: 0,
    // The limit is what adds up, not the share: a weak and a strong one allow 5 + 10 = 15 layers
    // of 1% each.
    describe: ([limit, share]) => `落雷留下雷印，每层使敌人多受${percent(share)}的伤害。最多${limit}层，多件相加`,
  },
  {
    id: 'burst',
    name: '雷爆',
    icon: 'lightning-dissipation',
    entryId: 'SKILL_THUNDER_BOOM',
    params: [
      [10, 1.5],
      [10, 3],
    ],
    stacks: 1,
    // The factor adds up here and the 10 marks stay, as a sum would only put the burst further
    // off. One weak `brand` stops at 5 layers, too few to reach it, hence the hint at the end.
    describe: ([marks, factor]) => `雷印到${marks}层时炸开，周围受${percent(factor)}攻击力的伤害（上限须够${marks}层）`,
  },
  {
    id: 'numb',
    name: '麻痹',
    icon: 'thunder-struck',
    entryId: 'SKILL_THUNDER_NUMB',
    params: [
      [0.1, 180],
      [0.2, 180],
    ],
    stacks: 0,
    // The rest between two numbings is kept in frames and turned into seconds only for the text.
    describe: ([chance, restFrames]) =>
      `落雷有${percent(chance)}的概率使敌人麻痹${NUMB_SECONDS}秒，每${round(restFrames * FRAME_SECONDS, 1)}秒最多一次`,
  },
  {
    id: 'chain',
    name: '连锁',
    icon: 'lightning-tree',
    entryId: 'SKILL_THUNDER_ELECTRIC_CHAIN',
    params: [
      [0.15, 250],
      [0.3, 250],
    ],
    stacks: 0,
    // The second parameter, 250, is left out of the text, and the number of jumps comes from the
    // battle's own constant.
    describe: ([factor]) => `击中带雷印的敌人时闪电跳开，至多${CHAIN_JUMPS}次，各造成${percent(factor)}攻击力的伤害`,
  },
];

/** The traits that raise an attribute; a strong one by twice the value. */
export const ATTRIBUTE_TRAITS: readonly (Trait & { attribute: ATTRIBUTE; value: number })[] = [
  { id: 'eye', name: '锐目', icon: 'archery-target', attribute: 'CRITICAL_RATIO', value: 0.01 },
  { id: 'might', name: '重击', icon: 'punch-blast', attribute: 'CRITICAL_DAMAGE', value: 0.04 },
  { id: 'haste', name: '疾手', icon: 'lightning-slashes', attribute: 'ATTACK_SPEED', value: 0.015 },
  { id: 'parry', name: '闪身', icon: 'crossed-swords', attribute: 'PARRY', value: 0.01 },
  { id: 'shell', name: '坚甲', icon: 'layered-armor', attribute: 'DAMAGE_REDUCTION', value: 0.01 },
  { id: 'wrath', name: '怒涌', icon: 'fire-dash', attribute: 'RAMPAGE_SPEED', value: 0.03 },
  { id: 'wit', name: '灵机', icon: 'clockwise-rotation', attribute: 'MARK_SPEED', value: 0.02 },
];
