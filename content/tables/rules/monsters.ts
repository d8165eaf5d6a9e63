// How strong monsters are. These few numbers set the pace of the whole game.
import type { MonsterRow } from '@/config/tables/combat';
import { along, type Curve, round } from './numbers';
import { chapterOf, FIRST_WEEK } from './road';

/** How far off a monster notices the hero, and hears his challenge. */
export const NOTICE = 300;

/** A role's shares of the stage's standard monster. Its speed is in blows a second. */
const ROLES = {
  small: { hp: 1, attack: 1, defense: 0.2, speed: 0.8, exp: 1 },
  thrower: { hp: 0.7, attack: 0.8, defense: 0.1, speed: 0.6, exp: 1 },
  heavy: { hp: 2.2, attack: 1.5, defense: 0.45, speed: 0.5, exp: 2 },
  elite: { hp: 5, attack: 1.5, defense: 0.35, speed: 0.6, exp: 5 },
  boss: { hp: 8, attack: 1.55, defense: 0.35, speed: 0.6, exp: 10 },
};
export type MonsterRole = keyof typeof ROLES;

const STANDARD = { hp: 22, attack: 5.5, armour: 9, exp: 4 };
/** The first levels come faster. */
const FIRST_CHAPTER_EXP = 5;
/** Life grows with this power of the way walked, which counts from a head start so that the first stages stay gentle. */
const GROWTH_POWER = 5.7;
const HEAD_START = 12;
/** Attack and armour grow with this power of life. */
const ATTACK_POWER = 0.88;
/**
 * Added to the powers of the way walked after the first week. The hero's shields and heals grow with his life, so only
 * hard blows can hold him; monsters that hold him by their life just make every fight longer.
 */
const LATER = { hp: -0.15, attack: 0.87 };
/** From about here his wings, pet and strengthening come to their end, so the monsters slow down too. */
const FULL_GROWN = { stage: 320, power: -1.3 };
/**
 * By then each role's attack has changed by this factor. The weight moves to the big ones, so that the first group of a
 * stage does not fell him before his marks have charged.
 */
const LATE_ATTACK: Record<MonsterRole, number> = { small: 0.8, thrower: 0.8, heavy: 1.45, elite: 1.3, boss: 1.2 };

/** The hero grows in spurts, as new ways to grow open or bear fruit, and the monsters need this much to keep up. */
const KEEPING_UP: Curve = [
  [6, 1],
  [9, 0.8],
  [14, 0.7],
  [15, 0.6],
  [20, 0.65],
  [30, 0.9],
  [40, 1],
  [FIRST_WEEK, 1],
  [60, 1.15],
  [110, 1.15],
  [180, 1.5],
];

/** What the monsters gain from a chapter's first stage to its last. */
const CHAPTER_RISE = 0.08;
/** A chapter's boss must strike through the shields and heals that a player has saved up for it, at first fewer. */
const WALL_ATTACK = { firstWeek: 1.4, later: 1.8 };
const NO_WALL = { hp: 1, attack: 1 };
/** The stone lion is the first defeat. */
const LION = { stage: 5, hp: 1.5, attack: 3.1 };

/** How many times the way to `earlier` the hero has walked, and 1 until he is there. */
function beyond(earlier: number, stage: number): number {
  return Math.max(1, (stage + HEAD_START) / (earlier + HEAD_START));
}

function hardness(stage: number): number {
  return beyond(1, stage) ** GROWTH_POWER * beyond(FULL_GROWN.stage, stage) ** FULL_GROWN.power;
}

/** A day's play adds ever less to the hero. Rises and walls are divided by this, or they would hold him for days. */
function distance(stage: number): number {
  return beyond(FIRST_WEEK, stage);
}

/** Monsters gain on the hero within a chapter, and the next one begins with a breath of air. */
function pressure(stage: number): number {
  const { number, place, length } = chapterOf(stage);
  const rising = 1.08 + (CHAPTER_RISE * (place - 1)) / (length - 1) / distance(stage);
  return rising * (number === 1 ? 0.85 : along(KEEPING_UP, stage));
}

function wallOf(stage: number): typeof NO_WALL {
  const { place, length } = chapterOf(stage);
  if (stage === LION.stage) return LION;
  if (place < length) return NO_WALL;
  return {
    hp: 1,
    attack: stage < FIRST_WEEK ? WALL_ATTACK.firstWeek : Math.max(1, WALL_ATTACK.later / distance(stage)),
  };
}

/** The defence that halves a blow on this stage. */
export function armourOf(stage: number): number {
  return round(1 + STANDARD.armour * hardness(stage) ** ATTACK_POWER);
}

function lateAttack(stage: number, role: MonsterRole): number {
  const curve: Curve = [
    [FIRST_WEEK, 1],
    [FULL_GROWN.stage, LATE_ATTACK[role]],
  ];
  return along(curve, stage);
}

export function monsterStats(stage: number, role: MonsterRole): Pick<MonsterRow, 'attributes' | 'attackSpeed' | 'exp'> {
  const share = ROLES[role];
  const wall = role === 'boss' ? wallOf(stage) : NO_WALL;
  const strength = hardness(stage) * pressure(stage);
  const hp = STANDARD.hp * strength * distance(stage) ** LATER.hp;
  const attack = STANDARD.attack * strength ** ATTACK_POWER * distance(stage) ** LATER.attack * lateAttack(stage, role);
  return {
    attributes: [
      ['HP', round(hp * share.hp * wall.hp)],
      ['ATTACK', round(attack * share.attack * wall.attack, 1)],
      ['DEFENSE', round(armourOf(stage) * share.defense)],
    ],
    attackSpeed: share.speed,
    exp: (chapterOf(stage).number === 1 ? FIRST_CHAPTER_EXP : STANDARD.exp) * stage * share.exp,
  };
}
