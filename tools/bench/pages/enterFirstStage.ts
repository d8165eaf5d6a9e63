// Runs in the page, beside the game.
import { GameController } from '@/battle/stage/GameController';
import { Panels } from '@/config/Panels';
import { director } from '@/engine/director';
import { ViewManager } from '@/ui/ViewManager';
import { OPENERS } from '../../battle/openBattle';
import { SimplePlayer } from '../../battle/SimplePlayer';
import { passLoading } from '../../shot/passLoading';
import { until } from '../../shot/scene';

/** Skips the story and the guides, and has the first stage played up to its first fight. */
export async function enterFirstStage(): Promise<void> {
  await passLoading();
  ViewManager.closePanel(Panels.PanelStartPlot, true);
  OPENERS.main(1);
  await until(() => GameController.ins);
  if (!GameController.ins) return;

  const player = new SimplePlayer(GameController.ins);
  director.on('after-update', () => player.play());
  await until(() => GameController.ins?.role?.bFighting);
}
