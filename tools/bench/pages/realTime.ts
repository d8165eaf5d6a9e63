// Runs in the page, beside the game, which goes by the real clock.
import { GameController } from '@/battle/stage/GameController';
import { director } from '@/engine/director';

export { gatherCrowd } from './crowd';
export { enterFirstStage } from './enterFirstStage';

const refresh = () => new Promise(requestAnimationFrame);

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
