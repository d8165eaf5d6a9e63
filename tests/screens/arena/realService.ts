import { connectService, type Post } from '@/host/service';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { openDatabase } from '../../../server/database';
import { Board } from '../../../server/ranks/Board';
import type { Game } from '../../../tools/headless/Game';
import { lineTo, localService } from '../../../tools/headless/localService';
import { type GameOptions, startGame } from '../../../tools/headless/startGame';
import { SHADE } from '../taps';

const NOON = new Date(2027, 0, 15, 12).getTime();
/** A hero whom no guard withstands. */
const CHAMPION = { mgrRole: { level: 30, roleData: { attributes: { ATTACK: 1e6, DEFENSE: 1e6, HP: 1e7 } } } };

/** What becomes of a request: it is served, fails at once, or is never answered. */
type Line = 'up' | 'down' | 'silent';

/** The real service on a database in memory, with one player's cookie and a line that a test can cut. */
export async function realService() {
  const database = await openDatabase(':memory:');
  const state: { now: number; line: Line } = { now: NOON, line: 'up' };
  const service = await localService(() => state.now, database);
  const send = lineTo(service);

  const post: Post = async (path, data) => {
    if (state.line === 'down') throw new Error('Failed to fetch');
    if (state.line === 'silent') return new Promise(() => {});
    return send(path, data);
  };

  /** Starts a game that has every place of the camp open. */
  async function play(options: GameOptions = {}): Promise<Game> {
    const host = [await connectService(post, () => state.now), ...(options.host ?? [])];
    const game = await startGame({ stage: 20, now: state.now, record: CHAMPION, ...options, host });
    mgrPlayMethod._debugPlayAllMethod();
    return game;
  }

  /** Lets strangers from the player's address come until it is refused new players. */
  async function admitNobodyElse(): Promise<void> {
    const isAdmitted = () =>
      lineTo(service)('/session', {}).then(
        () => true,
        () => false,
      );
    while (await isAdmitted());
  }

  return {
    state,
    play,
    post,
    admitNobodyElse,
    board: (rankId: '1' | '2' = '1') => new Board(database, rankId, state.now),
  };
}

/** Walks from the camp into the arena. */
export async function enterArena(game: Game): Promise<void> {
  if (!game.panels.includes('PanelMain')) await game.open('PanelMain', { mianPage: 'CAMP' });
  await game.until(() => game.isShown('CustomMainCampPage/CC_buttonRank'));
  await game.tap('CustomMainCampPage/CC_buttonRank');
  await game.until(() => game.panels.includes('PanelPvp'));
  await game.rest();
}

export async function listOpponents(game: Game): Promise<void> {
  await game.tap('PanelPvp/CC_buttonChallenge');
  await game.until(() => game.isShown('CC_listOpponents/0'));
  game.step(0.3);
}

/** Fights the first opponent, and answers the texts of the result before it goes back to the arena. */
export async function duel(game: Game, meanwhile = () => {}): Promise<string[]> {
  await listOpponents(game);
  await game.tap('CC_listOpponents/0/CC_buttonChallenge');
  await game.until(() => game.panels.includes('PanelGame'));
  meanwhile();
  await game.until(() => game.panels.includes('PanelPvpSettlement'), 120);
  await game.rest();
  const texts = game.texts('PanelPvpSettlement');
  await game.tapAt(SHADE);
  await game.rest();
  return texts;
}
