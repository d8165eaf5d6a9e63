/*
 * Prepares games for the stone screens: a strong hero wearing his rune stones, and a main page
 * whose resources have been loaded before a test touches it.
 */
import { type MAIN_PAGE, PLAY_METHOD } from '@/config/kinds';
import { Storage } from '@/foundation/Storage';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import type { Game } from '../../../tools/headless/Game';
import { type GameOptions, startGame } from '../../../tools/headless/startGame';
import { wearAllRuneStones } from '../../systems/growHero';

const STRONG_HERO = { level: 30, roleData: { attributes: { ATTACK: 5000, DEFENSE: 5000, HP: 50_000 } } };

/** A hero with his three rune stones, who has seen every unlock but one. */
export async function startWithRunes(options: GameOptions = {}, unseen?: PLAY_METHOD): Promise<Game> {
  // Later spreads win, and records merge by manager: a caller's mgrRole replaces the strong hero
  // entirely.
  const game = await startGame({ stage: 8, seed: 1, ...options, record: { mgrRole: STRONG_HERO, ...options.record } });
  const playedUnlockPlayMethodIds = Object.values(PLAY_METHOD).filter(method => method !== unseen);
  // The list must be stored before loadRecord reads it. Without an unseen method it holds every
  // method.
  Storage.setData(mgrPlayMethod.RECORD_KEY, { playedUnlockPlayMethodIds });
  mgrPlayMethod.loadRecord();
  wearAllRuneStones();
  return game;
}

export async function openPage(game: Game, mianPage: MAIN_PAGE): Promise<void> {
  const main = await game.open('PanelMain', { mianPage });
  await game.until(() => main.pages.get(mianPage)?.isResourceLoaded());
}
