/*
 * Holds the rules for pets: the kinds and their awakened forms, what a pet strikes with, what it
 * can learn, and the prizes of the wheel. A pet points to its attack by `skillId`, which has to
 * match an `id` in `PET_ATTACKS`. Attacks and lessons keep their numbers beside a `describe` that
 * turns those numbers into the text for players, so that a changed number changes the text too. A
 * lesson works either through an entry that runs in battle or through attributes that it adds to
 * the pet's row.
 */
import type { ENTRY_ID } from '@/config/ids/rows';
import type { AttributeLists } from '@/config/tables/hero';
import type { PetSkillRow } from '@/config/tables/pets';
import collision_detection_db from '../collision_detection_db';
import { ITEM } from './items';
import { percent, sum } from './numbers';
import { attributeLists } from './rows';

/**
 * The order counts, because `PETS` numbers the pets by position: the first kind is pet_1 and, six
 * places on, its awakened form is pet_7. A kind put in between renumbers those after it, and every
 * awakened one. `quality` holds for the first form only, since the awakened one is set to 5.
 */
const KINDS = [
  { name: '雷团', animal: 'whelp', quality: 3, skillId: 'flash', desc: '一团会打雷的小兽，走到哪跟到哪。' },
  { name: '炎炎', animal: 'panda', quality: 3, skillId: 'fire', desc: '举起双手吓人，吓不住就喷火。' },
  { name: '驮山', animal: 'turtle', quality: 3, skillId: 'flash', desc: '总在打盹。可它一跳，落地就像座山。' },
  { name: '雪糯', animal: 'hare', quality: 4, skillId: 'blizzard', desc: '耳朵一竖，就要下雪了。' },
  { name: '剑小刺', animal: 'hedgehog', quality: 4, skillId: 'swords', desc: '一根牙签，也是一把好剑。' },
  { name: '云锦', animal: 'carp', quality: 4, skillId: 'blizzard', desc: '踩着云游来游去，翻个身就起风雪。' },
];

/** The six kinds, then the same six awakened. */
export const PETS = [
  ...KINDS.map(kind => ({ ...kind, mapScale: 0.75 })),
  ...KINDS.map(kind => ({ ...kind, name: `灵·${kind.name}`, quality: 5, mapScale: 0.9 })),
].map((pet, index) => ({ ...pet, id: `pet_${index + 1}` }));

/**
 * 3 and 4 come from `KINDS`, and 5 is the quality of every awakened pet.
 */
export const PET_QUALITIES = [3, 4, 5];

/** A pet gives the hero as much of attack as of defence and life. */
export function petBonus(value: number): AttributeLists {
  // One value goes under three names: 0.1 becomes a ratio of 0.1 for attack, for defence and for
  // life.
  return attributeLists([
    ['PET_ATTACK_RATIO', value],
    ['PET_DEFENCE_RATIO', value],
    ['PET_HP_RATIO', value],
  ]);
}

interface PetAttack {
  id: string;
  name: string;
  icon: string;
  entryId: ENTRY_ID;
  /**
   * Read by position, so the order here and the order in which `describe` takes them apart must
   * stay the same.
   */
  params: number[];
  describe(params: number[]): string;
}

/**
 * The third element of each step is the damage factor of that cut. Taking them from the collision
 * table keeps the number of cuts and their total in the text in line with it.
 */
const SWORD_CUTS = collision_detection_db.skill_huan_ying_jian_wu.detectionProgress.map(([, , factor]) => factor);

/** What a pet does when its gauge is full. */
export const PET_ATTACKS: readonly PetAttack[] = [
  {
    id: 'flash',
    name: '闪雷紫光',
    icon: 'lightning-trio',
    entryId: 'SKILL_SHAN_LEI_ZI_GUANG',
    params: [4, 1.5],
    describe: ([factor, seconds]) => `扑向敌人，造成${percent(factor)}攻击力的伤害，并使其麻痹${seconds}秒。`,
  },
  {
    id: 'fire',
    name: '爆裂火焰',
    icon: 'fire-wave',
    entryId: 'SKILL_BAO_LIE_HUO_YAN',
    params: [1.6, 0.02, 3],
    // The text names the seconds before the burn, though the parameters hold them the other way
    // round: 1.6, 0.02 and 3 read as 160%, then 3 seconds, then 2% of the current life.
    describe: ([factor, burn, seconds]) =>
      `向前喷火，造成${percent(factor)}攻击力的伤害，并使敌人灼烧${seconds}秒，每秒失去${percent(burn)}的当前生命。`,
  },
  {
    id: 'blizzard',
    name: '暴风雪',
    icon: 'snowflake-2',
    entryId: 'SKILL_BAO_FENG_XUE',
    params: [0.15, 1, 5, 1, 0.4],
    // The gap skips the fourth parameter, which the text does not mention. Without it, `factor`
    // would read 1 in place of 0.4 and promise 100% instead of 40%.
    describe: ([chance, frozen, seconds, , factor]) =>
      `风雪持续${seconds}秒，每秒对周围的敌人造成${percent(factor)}攻击力的伤害，有${percent(chance)}的概率冻住${frozen}秒。`,
  },
  {
    id: 'swords',
    name: '幻影剑舞',
    icon: 'spinning-sword',
    entryId: 'SKILL_HUAN_YING_JIAN_WU',
    params: [0.15, 4],
    // Only the weakening afterwards comes from the parameters: 15% more damage for 4 seconds. The
    // cuts are counted and added up from `SWORD_CUTS`.
    describe: ([share, seconds]) =>
      `幻剑连斩${SWORD_CUTS.length}次，共造成${percent(sum(SWORD_CUTS))}攻击力的伤害，之后敌人在${seconds}秒内多受${percent(share)}的伤害。`,
  },
];

/**
 * In the order of a lesson's `values`, the lowest grade first.
 */
export const LESSON_GRADES = ['初级', '中级', '高级'];

interface Lesson {
  /** The battle fires types 4, 5 and 11 at its start. */
  type: number;
  word: string;
  icon: string;
  /** By grade. */
  values: number[];
  /** The skill that it runs in battle, whose parameters are the value and then `moreParams`. */
  entryId?: ENTRY_ID;
  /**
   * Follows the value in the entry's parameters: the lowest grade of type 6 runs with 0.02 and 3.
   */
  moreParams?: number[];
  /**
   * The lessons with `gives` have no `entryId`, and the other way round: types 8, 9 and 10 change
   * the pet's row, the rest run a skill.
   */
  gives?(value: number): Partial<PetSkillRow>;
  describe(value: number): string;
}

/** A pet has no critical damage of its own, so the claws bring it along. */
const CLAW_DAMAGE = 1.5;

/** What a pet can learn from skill cards. */
export const LESSONS: readonly Lesson[] = [
  {
    type: 1,
    word: '鼓舞',
    icon: 'megaphone',
    values: [0.1, 0.2, 0.3],
    entryId: 'SKILL_PET_GU_WU',
    // The exception names the attack `fire` by its written name, so a new name there has to be
    // repeated here.
    describe: value => `宠物出招后，云起获得${percent(value)}的怒气（爆裂火焰除外）。`,
  },
  {
    type: 2,
    word: '回响',
    icon: 'boomerang',
    values: [0.1, 0.2, 0.3],
    entryId: 'SKILL_PET_HUI_XIANG',
    describe: value => `云起的狂暴结束时，宠物获得${percent(value)}的能量。`,
  },
  {
    type: 3,
    word: '刻印',
    icon: 'paw-print',
    values: [1, 2, 3],
    entryId: 'SKILL_PET_KE_YIN',
    // The value is a count and goes into the text as it is; `percent` would turn 1 into "100%".
    describe: value => `宠物出招后，接下来${value}次点印记时，视为多连一枚，最多三连。`,
  },
  {
    type: 4,
    word: '蓄势',
    icon: 'heart-drop',
    values: [0.3, 0.6, 0.9],
    entryId: 'SKILL_PET_XIAN_JI',
    describe: value => `战斗开始时，宠物获得${percent(value)}的能量。`,
  },
  {
    type: 5,
    word: '守护',
    icon: 'heart-shield',
    values: [0.08, 0.14, 0.2],
    entryId: 'SKILL_PET_SHOU_HU',
    describe: value => `战斗开始时，云起获得${percent(value)}生命的护盾。`,
  },
  {
    type: 6,
    word: '强攻',
    icon: 'biceps',
    values: [0.02, 0.03, 0.05],
    entryId: 'SKILL_PET_QIANG_GONG',
    moreParams: [3],
    // The limit of 3 layers is written out here and stands in `moreParams` as well, so both have
    // to change together.
    describe: value => `宠物每次出招，云起的伤害提高${percent(value)}，最多3层。`,
  },
  {
    type: 7,
    word: '再生',
    icon: 'sprout',
    values: [0.001, 0.002, 0.003],
    entryId: 'SKILL_PET_ZAI_SHENG',
    describe: value => `云起每秒恢复${percent(value)}的生命。`,
  },
  {
    type: 8,
    word: '同心',
    icon: 'wolf-howl',
    values: [0.04, 0.08, 0.12],
    gives: value => ({ extraAttributeRatio: value }),
    describe: value => `宠物给云起的加成提高${percent(value)}。`,
  },
  {
    type: 9,
    word: '成长',
    icon: 'armor-upgrade',
    values: [0.0006, 0.0012, 0.0018],
    gives: value => ({ extraAttributeRatioWithLevel: value }),
    // `percent` keeps two decimals, just enough for 0.0006, which reads "0.06%". A finer step such
    // as 0.00064 would read the same.
    describe: value => `宠物每有一级，给云起的加成提高${percent(value)}。`,
  },
  {
    type: 10,
    word: '利爪',
    icon: 'flaming-claw',
    values: [0.15, 0.3, 0.45],
    // The grade raises only the chance; the critical damage is the same for all three.
    gives: value =>
      attributeLists([
        ['CRITICAL_RATIO', value],
        ['CRITICAL_DAMAGE', CLAW_DAMAGE],
      ]),
    describe: value => `宠物有${percent(value)}的概率暴击，造成${percent(CLAW_DAMAGE)}的伤害。`,
  },
  {
    type: 11,
    word: '点拨',
    icon: 'graduate-cap',
    values: [0.02, 0.04, 0.06],
    entryId: 'SKILL_PET_XUE_ZHE',
    describe: value => `战斗中云起的伤害提高${percent(value)}。`,
  },
];

/**
 * Built from `type` and not from the position in the list, so lessons can be reordered, but no two
 * may share a type.
 */
export const lessonSkillId = (lesson: Lesson): string => `petSkill_${lesson.type}`;

/** The prize wheel, from its plainest prize to the one that starts it anew. */
export const WHEEL_PRIZES = [
  { id: ITEM.PET_BISCUIT, amount: 20, weight: 26, count: 6 },
  { id: ITEM.PET_SKILL_BOOK1, amount: 1, weight: 22, count: 4 },
  { id: ITEM.PET_SHARD, amount: 3, weight: 16, count: 3 },
  { id: ITEM.PET_SKILL_BOOK2, amount: 1, weight: 14, count: 2 },
  { id: ITEM.BAMBOO_EGG, amount: 1, weight: 8, count: 1 },
  { id: ITEM.PET_SKILL_BOOK3, amount: 1, weight: 8, count: 1 },
  { id: ITEM.FROST_EGG, amount: 1, weight: 6, count: 1 },
];
