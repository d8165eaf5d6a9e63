// Runs in the page, beside the game.
import type { MAIN_PAGE } from '@/config/kinds';
import { Panels } from '@/config/Panels';
import { ViewManager } from '@/ui/ViewManager';
import { step } from '../../shot/scene';
import { plainPicture } from './plainPicture';
import { finish } from './race';

export { grow, show } from '../../shot/inPage';
export { gatherCrowd } from './crowd';
export { enterFirstStage } from './enterFirstStage';
export { startBrawl } from './melee';
export { closeAll, open, prepare } from './panels';

const ROUNDS = 11;
const WARM_UP_DRAWINGS = 100;

export async function showMainPage(mianPage: MAIN_PAGE): Promise<void> {
  ViewManager.openPanel(Panels.PanelMain, { mianPage });
  await step(1);
}

/** A page that stands still has not drawn yet, and its code for that is not compiled as a player's is. */
export function warmUp(): void {
  const canvas = document.querySelector('canvas');
  for (let count = 0; count < WARM_UP_DRAWINGS; count++) timed(canvas, () => globalThis.vesqoraTest?.draw());
}

let plain: ReturnType<typeof plainPicture> | undefined;

function timed(canvas: HTMLCanvasElement | null, draw: () => void): number {
  const began = performance.now();
  draw();
  finish(canvas);
  return performance.now() - began;
}

/** The milliseconds in which each of the game's next frames is drawn, and one plain picture. They take turns. */
export async function timeDrawing(): Promise<{ game: number[]; plain: number[] }> {
  const canvas = document.querySelector('canvas');
  plain ??= plainPicture(innerWidth, innerHeight);
  const times: { game: number[]; plain: number[] } = { game: [], plain: [] };
  for (let round = 0; round < ROUNDS; round++) {
    await globalThis.vesqoraTest?.step(1);
    times.game.push(timed(canvas, () => globalThis.vesqoraTest?.draw()));
    times.plain.push(timed(plain.canvas, plain.draw));
  }
  return times;
}
