// The three rune stones, and the skills that one, two and three of their marks fire.
import { FIRST_STACK, GUARD_SECONDS, SPLASH_SHARE, WHIRL_HASTE } from '@/battle/fight/skills/figures';

import { ATTRIBUTE } from '@/config/Const';
import type { ENTRY_ID } from '@/config/ids/rows';
import { MARK_TYPE } from '@/config/kinds';
import { GROWTH_LIMIT } from '@/contract/limits';
import { type Growth, grown, percent, range, round } from './numbers';

export interface MarkSkill {
  id: string;
  name: string;
  icon: string;
  params(level: number): string[];
  describe(level: number): string;
  /** What the screens call the number that matters most, and that number at a level. */
  headline: string;
  headlineValue(level: number): string;
}

/**
 * Key comes from the names in growth, so a headline or description that asks for a parameter the
 * skill lacks does not compile.
 */
interface SkillDesign<Key extends string> {
  name: string;
  icon: string;
  /** In the order in which the skill's class reads its parameters. */
  growth: Record<Key, Growth>;
  /**
   * Without NoInfer, a misspelt key here would join Key instead of being rejected on the spot.
   */
  headline: [label: string, key: NoInfer<Key>];
  describe(value: (key: NoInfer<Key>) => number): string;
}

function markSkill<Key extends string>(id: string, design: SkillDesign<Key>): MarkSkill {
  // Parameters, description and headline all take their figures from here, so the player reads
  // what the skill is given. Four decimals keep steps as small as 0.0015 whole.
  const valueAt = (growth: Growth, level: number) => round(grown(growth, level), 4);
  const [headline, headlineKey] = design.headline;
  return {
    id,
    name: design.name,
    icon: `art/skills/skill-${design.icon}`,
    // Object.values follows the order in which the keys of growth are written, so moving a key
    // there moves its parameter too. ATTACK_2 gives factor, againOnKill, again, power.
    params: level => Object.values<Growth>(design.growth).map(growth => `${valueAt(growth, level)}`),
    describe: level => design.describe(key => valueAt(design.growth[key], level)),
    headline,
    // Shown as a percentage, so the headline key must name a share and not, say, a number of
    // seconds.
    headlineValue: level => percent(valueAt(design.growth[headlineKey], level)),
  };
}

/** The single cut has a flag for its second parameter: the first blow on each enemy is critical. */
function withFirstCritical(skill: MarkSkill): MarkSkill {
  // The list becomes factor, TRUE, extraCritical, power. Only params changes: the texts look their
  // figures up by name in growth, so the shift does not touch them.
  return { ...skill, params: level => skill.params(level).toSpliced(1, 0, 'TRUE') };
}

/**
 * The place in each of these lists is the number of marks less one. MARK_SKILLS counts on that
 * when it works out the reachable levels.
 */
const ATTACK_SKILLS = [
  withFirstCritical(
    markSkill('ATTACK_1', {
      name: '疾风斩',
      icon: 'quick-slash',
      growth: { factor: [1.6, 0.05], extraCritical: [0.2, 0.02], power: [5, 0] },
      headline: ['伤害', 'factor'],
      describe: value =>
        `挥出一剑，造成${percent(value('factor'))}攻击力的伤害。对每个敌人的第一剑必定暴击，且暴击伤害提高${percent(value('extraCritical'))}。`,
    }),
  ),
  markSkill('ATTACK_2', {
    name: '双燕斩',
    icon: 'crossed-slashes',
    growth: { factor: [2.6, 0.1], againOnKill: [0.3, 0.01], again: [0.05, 0], power: [4, 0] },
    headline: ['伤害', 'factor'],
    // SPLASH_SHARE comes from the battle's own figures and is the same at every level, while the
    // other shares grow out of this design.
    describe: value =>
      `向前突进，造成${percent(value('factor'))}攻击力的伤害，近旁的敌人受到其中的${percent(SPLASH_SHARE)}。有${percent(value('again'))}的概率再斩一次，击败敌人时为${percent(value('againOnKill'))}。`,
  }),
  markSkill('ATTACK_3', {
    name: '千刃阵',
    icon: 'sword-array',
    growth: { factor: [0.85, 0.025], interval: [0.4, 0], radius: [200, 3], seconds: [4, 0.05], power: [1, 0] },
    headline: ['伤害', 'factor'],
    describe: value =>
      `剑阵绕身${value('seconds')}秒，每${value('interval')}秒对周围的敌人造成${percent(value('factor'))}攻击力的伤害，期间移动加快${percent(WHIRL_HASTE)}。`,
  }),
];

/**
 * How long the guard lasts is GUARD_SECONDS for all three. It is no growth entry, so it appears in
 * the texts but not among the parameters.
 */
const DEFENCE_SKILLS = [
  markSkill('DEFENCE_1', {
    name: '护身诀',
    icon: 'checked-shield',
    growth: { shield: [0.13, 0.005], parry: [0.15, 0.005] },
    headline: ['护盾', 'shield'],
    describe: value =>
      `获得${percent(value('shield'))}生命的护盾，持续${GUARD_SECONDS}秒。护盾还在时，闪避率提高${percent(value('parry'))}。`,
  }),
  markSkill('DEFENCE_2', {
    name: '回澜甲',
    icon: 'shield-echoes',
    growth: { reduction: [0.4, 0.01], rebound: [0.3, 0.015] },
    headline: ['减伤', 'reduction'],
    describe: value =>
      `${GUARD_SECONDS}秒内受到的伤害减少${percent(value('reduction'))}，并有${percent(value('rebound'))}的概率把飞来的暗器弹回去。`,
  }),
  markSkill('DEFENCE_3', {
    name: '金钟罩',
    icon: 'bell-shield',
    growth: { thorns: [0.6, 0.05], shield: [0.3, 0.015] },
    headline: ['反伤', 'thorns'],
    describe: value =>
      `${GUARD_SECONDS}秒内不受伤害，敌人每打来一次，就挨${percent(value('thorns'))}攻击力的反伤。结束时，反伤的${percent(value('shield'))}化为护盾。`,
  }),
];

const RECOVER_SKILLS = [
  markSkill('RECOVER_1', {
    name: '莲华',
    icon: 'lotus',
    growth: { heal: [0.085, 0.0025], nextHit: [0.5, 0.025] },
    headline: ['恢复', 'heal'],
    describe: value => `恢复${percent(value('heal'))}的生命，下一击的伤害提高${percent(value('nextHit'))}。`,
  }),
  markSkill('RECOVER_2', {
    name: '回春叶',
    icon: 'monstera-leaf',
    growth: { seconds: [4, 0], interval: [1, 0], heal: [0.05, 0.0015], damage: [0.2, 0.01] },
    headline: ['恢复', 'heal'],
    // The words 每秒 are fixed and do not read interval, so a change to interval needs new words
    // here.
    describe: value =>
      `${value('seconds')}秒内每秒恢复${percent(value('heal'))}的生命，期间伤害提高${percent(value('damage'))}。`,
  }),
  markSkill('RECOVER_3', {
    name: '还魂灵',
    icon: 'heart-wings',
    growth: { rebirth: [0.4, 0.015], rage: [4, 0.15] },
    headline: ['复活', 'rebirth'],
    describe: value =>
      `唤来叶灵，倒下时以${percent(value('rebirth'))}的生命复活一次，并狂暴${value('rage')}秒。叶灵还在时再唤，每秒恢复${percent(FIRST_STACK)}的生命，多唤多得。`,
  }),
];

export const RUNE_STONES = [
  {
    id: 'treasure_attack1',
    name: '烈锋符石',
    type: MARK_TYPE.ATTACK,
    markName: '进攻',
    icon: 'art/items/rune-attack',
    attribute: ATTRIBUTE.FINAL_ATTACK_RATIO,
    skills: ATTACK_SKILLS,
  },
  {
    id: 'treasure_defence1',
    name: '玄甲符石',
    type: MARK_TYPE.DEFENCE,
    markName: '防御',
    icon: 'art/items/rune-defence',
    attribute: ATTRIBUTE.FINAL_DEFENSE_RATIO,
    skills: DEFENCE_SKILLS,
  },
  {
    id: 'treasure_hp1',
    name: '青木符石',
    type: MARK_TYPE.HP,
    markName: '恢复',
    icon: 'art/items/rune-recovery',
    attribute: ATTRIBUTE.FINAL_HP_RATIO,
    skills: RECOVER_SKILLS,
  },
];

/**
 * Starts at 1, so its length is also the highest rune level, which MARK_SKILLS passes to
 * skillLevelAt.
 */
export const RUNE_LEVELS = range(1, GROWTH_LIMIT.treasureLevel);

/** A stone's three skills rise in turn, each once in five levels. */
export function skillLevelAt(runeLevel: number, marks: number): number {
  // At rune level 1 all three skills are at level 1, since the negative fractions round down to
  // -1. The one-mark skill then reaches level 2 at rune level 2, the two-mark skill at 4, the
  // three-mark skill at 6, and the first rises again at 7. Truncating instead of flooring would
  // start the first two at level 2.
  return 2 + Math.floor((runeLevel - 2 * marks) / 5);
}

/** All nine, each with the levels that its stone can reach. */
export const MARK_SKILLS = RUNE_STONES.flatMap(stone =>
  stone.skills.map((skill, index) => ({ ...skill, levels: range(1, skillLevelAt(RUNE_LEVELS.length, index + 1)) })),
);

const RAGE_SECONDS = 8;
/**
 * The order of the keys matters, since RAGE_PARAMS lists them as they stand here.
 */
export const RAGE_BUFFS: Partial<Record<ENTRY_ID, number>> = {
  BUFF_ATTACK: 0.3,
  BUFF_ATTACK_SPEED: 0.5,
  BUFF_CRITICAL_RATIO: 0.1,
  BUFF_DAMAGE_REDUCTION: 0.1,
};
/**
 * Gives the seconds as text, then the four buff ids: 8, BUFF_ATTACK, BUFF_ATTACK_SPEED and so on.
 * The sizes of the buffs are not passed along and have to be read from RAGE_BUFFS.
 */
export const RAGE_PARAMS = [`${RAGE_SECONDS}`, ...Object.keys(RAGE_BUFFS)];
