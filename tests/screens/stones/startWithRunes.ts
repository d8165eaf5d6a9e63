import type { PLAY_METHOD } from '@/config/kinds';
import type { Game } from '../../../tools/headless/Game';
import { type GameOptions, startGame } from '../../../tools/headless/startGame';
import { wearAllRuneStones } from '../../systems/growHero';
import { seeUnlocks } from '../mainPages';

const STRONG_HERO = { level: 30, roleData: { attributes: { ATTACK: 5000, DEFENSE: 5000, HP: 50_000 } } };

/** A hero with his three rune stones, who has seen every unlock but one. */
export async function startWithRunes(options: GameOptions = {}, unseen?: PLAY_METHOD): Promise<Game> {
  const game = await startGame({ stage: 8, seed: 1, ...options, record: { mgrRole: STRONG_HERO, ...options.record } });
  seeUnlocks(unseen);
  wearAllRuneStones();
  return game;
}
