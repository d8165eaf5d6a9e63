// The road: its chapters, the regions that they cross, and who stands on which map.
import { range } from './numbers';
import type { StrikerRig, ThrowerRig } from './rigs';

export const STAGES = range(1, 510);
/** How far an hour a day takes a player in his first week. */
export const FIRST_WEEK = 46;

/** A region and the rigs of its monsters. */
export interface Region {
  theme: 'forest' | 'swamp' | 'snow' | 'fire' | 'undead';
  name: string;
  nameColor: string;
  nameStrokeColor: string;
  small: StrikerRig;
  swarm: StrikerRig;
  thrower: ThrowerRig;
  heavy: StrikerRig;
  bosses: readonly [first: StrikerRig, second: StrikerRig];
}

export const REGIONS: readonly Region[] = [
  {
    theme: 'forest',
    name: '翠竹古道',
    nameColor: 'A9DB7A',
    nameStrokeColor: '173F45',
    small: 'monster-bamboo',
    swarm: 'monster-copter',
    thrower: 'monster-teapot',
    heavy: 'monster-pangolin',
    bosses: ['boss-lion', 'boss-viper'],
  },
  {
    theme: 'swamp',
    name: '雾泽渡口',
    nameColor: '9BDDB8',
    nameStrokeColor: '1F383E',
    small: 'monster-toad',
    swarm: 'monster-tadpole',
    thrower: 'monster-puffer',
    heavy: 'monster-snail',
    bosses: ['boss-opera', 'boss-crab'],
  },
  {
    theme: 'snow',
    name: '寒江雪岭',
    nameColor: 'DDEBF8',
    nameStrokeColor: '263A68',
    small: 'monster-yak',
    swarm: 'monster-dumpling',
    thrower: 'monster-haws',
    heavy: 'monster-bear',
    bosses: ['boss-yeti', 'boss-mammoth'],
  },
  {
    theme: 'fire',
    name: '赤焰荒原',
    nameColor: 'FFC46A',
    nameStrokeColor: '5E2438',
    small: 'monster-ember',
    swarm: 'monster-cracker',
    thrower: 'monster-chili',
    heavy: 'monster-coal',
    bosses: ['boss-hotpot', 'boss-rooster'],
  },
  {
    theme: 'undead',
    name: '幽冥古渡',
    nameColor: 'C4A8E8',
    nameStrokeColor: '382C60',
    small: 'monster-corpse',
    swarm: 'monster-pup',
    thrower: 'monster-paper',
    heavy: 'monster-coffin',
    bosses: ['boss-judge', 'boss-ferry'],
  },
];

/**
 * The groups of monsters in the order in which the hero meets them: s small, t thrower, h heavy, e elite, b boss.
 * A pair is a fork: the branch with the chest, then the other one.
 */
export const PATTERNS = {
  first: ['s', 'ss', 'ss'],
  runes: ['sss', 'sst', 'sst', 'hss'],
  road: ['ss', 'sst', 'hs', 'sst', 'ht'],
  fork: ['ss', 'sst', ['es', 'ss'], 'hs', 'sst'],
  guest: ['ss', 'sst', 'e', 'hs', 'sst'],
  boss: ['ss', 'sst', 'hst', 'ss', 'bss'],
} as const;
export type Pattern = keyof typeof PATTERNS;

const SHORT_CHAPTERS = 4;
const SHORT_LENGTH = 5;
const LENGTH = 10;
/** The chapters that bring new equipment and more of every material. */
const TIER_CHAPTERS = [1, 3, 5, 7, 10, 14, 19, 25, 33, 43];
export const TIERS = range(1, TIER_CHAPTERS.length);

export interface Chapter {
  number: number;
  length: number;
  /** Where in the chapter the stage lies, from 1. */
  place: number;
  tier: number;
  region: Region;
}

export function tierOf(chapterNumber: number): number {
  return TIER_CHAPTERS.findLastIndex(first => first <= chapterNumber) + 1;
}

export function chapterOf(stage: number): Chapter {
  const shortStages = SHORT_CHAPTERS * SHORT_LENGTH;
  const [chaptersBefore, length, walked] =
    stage <= shortStages ? [0, SHORT_LENGTH, stage - 1] : [SHORT_CHAPTERS, LENGTH, stage - 1 - shortStages];
  const number = chaptersBefore + Math.floor(walked / length) + 1;
  return {
    number,
    length,
    place: (walked % length) + 1,
    tier: tierOf(number),
    region: REGIONS[(number - 1) % REGIONS.length],
  };
}

/** One more than there are chapters, since the drop dialog also shows the next level. */
export const DROP_LEVELS = range(1, chapterOf(STAGES.length).number + 1);

/** A map with its monsters set on it. Many stages share one. */
export interface StageModule {
  id: number;
  region: Region;
  /** Which of the region's five maps, from 1. */
  map: number;
  pattern: Pattern;
  boss: string;
  /** In the pattern `guest`, the heavy of the next region. */
  elite: string;
  /** Beside these, which open once, every map has the chest `road`. */
  sideChests: string[];
  /** The point of the map's road on which the hero starts, if not on the first. */
  start?: number;
  /** The group after which the chest `road` stands, if not the first. */
  chestAfter?: number;
}

const GUEST_PLACE = 6;
const FIRST_BOSS_PLACE = 10;
const SECOND_BOSS_PLACE = 11;
const MAPS_IN_REGION = 5;

function patternAt(place: number): Pattern {
  if (place >= FIRST_BOSS_PLACE) return 'boss';
  if (place === GUEST_PLACE) return 'guest';
  return place % 2 === 0 ? 'fork' : 'road';
}

function moduleAt(region: Region, place: number): StageModule {
  const regionNumber = REGIONS.indexOf(region) + 1;
  const map = ((Math.min(place, FIRST_BOSS_PLACE) - 1) % MAPS_IN_REGION) + 1;
  const pattern = patternAt(place);
  // The forest walks the layout with two forks fourth, the other regions third.
  const hasTwoForks = map === (regionNumber === 1 ? 4 : 3);
  return {
    id: 100 * regionNumber + place,
    region,
    map,
    pattern,
    boss: region.bosses[place === SECOND_BOSS_PLACE ? 1 : 0],
    elite: (pattern === 'guest' ? REGIONS[regionNumber % REGIONS.length] : region).heavy,
    sideChests: hasTwoForks ? ['side1', 'side2'] : ['side1'],
  };
}

/**
 * Stages 1 and 2 have modules of their own, with just the kills that the tutorial counts on, and with short ways, so
 * that a new player soon has something to do.
 */
const TUTORIAL_MODULES: StageModule[] = [
  { ...moduleAt(REGIONS[0], 1), id: 1, pattern: 'first', start: 2, chestAfter: 1 },
  { ...moduleAt(REGIONS[0], 2), id: 2, pattern: 'runes', start: 1 },
];

export const MODULES: readonly StageModule[] = [
  ...TUTORIAL_MODULES,
  ...REGIONS.flatMap(region => range(1, SECOND_BOSS_PLACE).map(place => moduleAt(region, place))),
];

export function moduleOf(stage: number): StageModule {
  if (stage <= TUTORIAL_MODULES.length) return TUTORIAL_MODULES[stage - 1];

  const { number, length, place, region } = chapterOf(stage);
  if (place < length) return moduleAt(region, place);
  const lap = Math.floor((number - 1) / REGIONS.length);
  return moduleAt(region, lap % 2 === 0 ? FIRST_BOSS_PLACE : SECOND_BOSS_PLACE);
}
