import { LAZY_FRAME_AMOUNT } from '@/battle/actor/Actor';

export const FPS = 60;
export const UNIT_FRAME_DURATION = 1 / FPS;

/** The three rune stones that monsters of the main stages drop, in the order in which they are found. */
export const FIRST_GET_ALL_RUNE_IDS: readonly string[] = ['treasure_attack1', 'treasure_defence1', 'treasure_hp1'];

/** Whose turn it is among the hidden actors at a battle time. */
export function lazyIndexAt(time: number): number {
  const LAZY_UPDATE_INTERVAL = UNIT_FRAME_DURATION * LAZY_FRAME_AMOUNT;
  return Math.floor((time % LAZY_UPDATE_INTERVAL) / UNIT_FRAME_DURATION);
}
