import { ViewManager } from '@/ui/ViewManager';
import { OPENERS } from '../battle/openBattle';
import { enterBattle, fight, startPlannedGame } from '../battle/playBattle';
import { SimplePlayer } from '../battle/SimplePlayer';
import { cpuTime } from './cpuTime';
import type { Measure } from './main';

const STAGES = [3, 5, 12, 20, 30, 66, 100, 200];

async function secondsASecond(seed: number): Promise<number> {
  let seconds = 0;
  let milliseconds = 0;
  for (const stage of STAGES) {
    const game = await startPlannedGame(stage, seed);
    // Growing the hero raises dialogs about what he got, which would play on over the whole battle.
    do {
      ViewManager.closeAllPanels(true);
      game.step(1);
    } while (game.panels.length > 0);
    const battle = await enterBattle(game, () => OPENERS.main(stage));
    milliseconds += cpuTime(() => fight(game, battle, new SimplePlayer(battle)));
    seconds += battle._curTime_;
  }
  return (1000 * seconds) / milliseconds;
}

/** Whole battles with their screen's logic, but nothing drawn. The first round runs while the code is being compiled. */
export default async function measure(): Promise<Measure[]> {
  const unit = 'battle seconds a second';
  const cold = await secondsASecond(1);
  return [
    { name: 'battle', figure: await secondsASecond(2), unit },
    { name: 'battle-cold', figure: cold, unit },
  ];
}
