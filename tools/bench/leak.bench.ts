import { getHeapCodeStatistics } from 'node:v8';
import { ViewManager } from '@/ui/ViewManager';
import { OPENERS } from '../battle/openBattle';
import { enterBattle, fight, startPlannedGame } from '../battle/playBattle';
import { SimplePlayer } from '../battle/SimplePlayer';
import type { Game } from '../headless/Game';
import type { Measure } from './main';

/** One chapter, round and round, so that the first five battles have loaded all that the later ones show. */
const STAGES = [16, 17, 18, 19, 20];

async function heapAfter(game: Game, battles: number): Promise<{ whole: number; data: number }> {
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
  const whole = process.memoryUsage().heapUsed;
  const code = getHeapCodeStatistics();
  return { whole, data: whole - code.code_and_metadata_size - code.bytecode_and_metadata_size };
}

/** The heap after 50 battles in one running game, against that after 5. Compiled code lies on it too, but is no leak. */
export default async function measure(): Promise<Measure[]> {
  // The JavaScript engine also keeps notes on all code that has run. Another game takes most of that growth.
  await heapAfter(await startPlannedGame(20, 2), 25);

  const game = await startPlannedGame(20, 1);
  const early = await heapAfter(game, 5);
  const late = await heapAfter(game, 45);
  return [
    { name: 'leak', figure: late.data / early.data, unit: 'times the heap after 5 battles, compiled code left out' },
    { name: 'leak-with-code', figure: late.whole / early.whole, unit: 'times' },
  ];
}
