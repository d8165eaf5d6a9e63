// How strong monsters are. These few numbers set the pace of the whole game.
import type { MonsterRow } from '@/config/tables/combat';
import { round } from './numbers';
import { chapterOf } from './road';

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

const FIRST_DAYS = { from: 6, peak: 12, until: 30, more: 0.3 };

const NO_WALL = { hp: 1, attack: 1 };
/** A chapter's boss must strike through the shields and heals that a player has saved up for it. */
const WALL = { hp: 1, attack: 1.8 };
/** The stone lion is the first defeat. */
const LION = { stage: 5, hp: 1.5, attack: 3.1 };

function hardness(stage: number): number {
  return ((stage + HEAD_START) / (1 + HEAD_START)) ** GROWTH_POWER;
}

/** So many ways to grow open in the first days that the monsters of these stages need more to keep up. */
function firstDays(stage: number): number {
  const { from, peak, until, more } = FIRST_DAYS;
  const share = stage <= peak ? (stage - from) / (peak - from) : (until - stage) / (until - peak);
  return 1 + more * Math.max(0, share);
}

/** Monsters gain on the hero within a chapter, and the next one begins with a breath of air. */
function pressure(stage: number): number {
  const { number, place, length } = chapterOf(stage);
  const rising = 1.08 + (0.08 * (place - 1)) / (length - 1);
  return rising * (number === 1 ? 0.85 : firstDays(stage));
}

function wallOf(stage: number): typeof WALL {
  const { place, length } = chapterOf(stage);
  if (stage === LION.stage) return LION;
  return place === length ? WALL : NO_WALL;
}

/** The defence that halves a blow on this stage. */
export function armourOf(stage: number): number {
  return round(1 + STANDARD.armour * hardness(stage) ** ATTACK_POWER);
}

export function monsterStats(stage: number, role: MonsterRole): Pick<MonsterRow, 'attributes' | 'attackSpeed' | 'exp'> {
  const share = ROLES[role];
  const wall = role === 'boss' ? wallOf(stage) : NO_WALL;
  const strength = hardness(stage) * pressure(stage);
  return {
    attributes: [
      ['HP', round(STANDARD.hp * strength * share.hp * wall.hp)],
      ['ATTACK', round(STANDARD.attack * strength ** ATTACK_POWER * share.attack * wall.attack, 1)],
      ['DEFENSE', round(armourOf(stage) * share.defense)],
    ],
    attackSpeed: share.speed,
    exp: (chapterOf(stage).number === 1 ? FIRST_CHAPTER_EXP : STANDARD.exp) * stage * share.exp,
  };
}
