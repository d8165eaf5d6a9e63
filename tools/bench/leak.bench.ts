import { ViewManager } from '@/ui/ViewManager';
import { OPENERS } from '../battle/openBattle';
import { enterBattle, fight, startPlannedGame } from '../battle/playBattle';
import { SimplePlayer } from '../battle/SimplePlayer';
import type { Game } from '../headless/Game';
import type { Measure } from './main';

/** One chapter, round and round, so that the first five battles have loaded all that the later ones show. */
const STAGES = [16, 17, 18, 19, 20];

async function heapAfter(game: Game, battles: number): Promise<number> {
  for (let played = 0; played < battles; played++) {
    const battle = await enterBattle(game, () => OPENERS.main(STAGES[played % STAGES.length]));
    fight(game, battle, new SimplePlayer(battle));
    await game.rest();
    ViewManager.closeAllPanels(true);
    game.step(5);
  }
  // The log is kept by the harness, not by the game.
  game.world.logs.length = 0;
  if (!globalThis.gc) throw new Error('Node.js must run with --expose-gc.');
  globalThis.gc();
  return process.memoryUsage().heapUsed;
}

/** The heap after 50 battles in one running game, against that after 5. */
export default async function measure(): Promise<Measure[]> {
  // Compiled code lies on the heap too, and grows by megabytes in the first battles. Another game takes that growth.
  await heapAfter(await startPlannedGame(20, 2), 50);

  const game = await startPlannedGame(20, 1);
  const early = await heapAfter(game, 5);
  return [{ name: 'leak', figure: (await heapAfter(game, 45)) / early, unit: 'times the heap after 5 battles' }];
}
