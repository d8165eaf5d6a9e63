// Runs in the page, beside the game, which goes by the real clock.
import { GameController } from '@/battle/stage/GameController';
import { Panels } from '@/config/Panels';
import { director } from '@/engine/director';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import { OPENERS } from '../../battle/openBattle';
import { SimplePlayer } from '../../battle/SimplePlayer';

const refresh = () => new Promise(requestAnimationFrame);

async function until(isDone: () => unknown): Promise<void> {
  while (!isDone()) await refresh();
}

/** Skips the story and the guides, and has the first stage played up to its first fight. */
export async function playToFirstFight(): Promise<void> {
  await until(() => ViewManager.bInited && ViewManager.isPanelOpening(Panels.PanelStartPlot));
  GuideManager.disableGuide();
  ViewManager.closePanel(Panels.PanelStartPlot, true);
  OPENERS.main(1);
  await until(() => GameController.ins);
  if (!GameController.ins) return;

  const player = new SimplePlayer(GameController.ins);
  director.on('after-update', () => player.play());
  await until(() => GameController.ins?.role?.bFighting);
}

/** The updates and the pictures of a second, while the battle runs. */
export async function watch(seconds: number): Promise<{ updates: number; pictures: number }> {
  const began = await refresh();
  const firstFrame = director.totalFrames;
  let pictures = 0;
  let passed = 0;
  for (; passed < seconds; pictures++) passed = ((await refresh()) - began) / 1000;
  if (GameController.ins?.bPause !== false) throw new Error('The battle stands still.');
  return { updates: (director.totalFrames - firstFrame) / passed, pictures: pictures / passed };
}

const { drawElements } = WebGL2RenderingContext.prototype;

/** Without it the page does all its own work, uploads included, but no triangle is filled. */
export function setFilling(isOn: boolean): void {
  WebGL2RenderingContext.prototype.drawElements = isOn ? drawElements : () => {};
}
