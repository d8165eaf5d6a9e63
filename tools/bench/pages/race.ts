// Runs in the page.
import { director } from '@/engine/director';

const ROUNDS = 40;
const FRAMES_A_ROUND = 10;

export function engineFrame(): void {
  director.tick();
  globalThis.vesqoraTest?.draw();
}

/** Waits until all is drawn, as reading a pixel must. */
export function finish(canvas: HTMLCanvasElement | null): void {
  const gl = canvas?.getContext('webgl2');
  gl?.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
}

/** Plays and draws so many frames, and answers the most draw calls that one of them took. */
export async function playFrames(count: number): Promise<number> {
  let drawCalls = 0;
  for (let frame = 0; frame < count; frame++) {
    await globalThis.vesqoraTest?.step(1);
    globalThis.vesqoraTest?.draw();
    drawCalls = Math.max(drawCalls, globalThis.vesqoraTest?.drawCalls() ?? 0);
  }
  return drawCalls;
}

/** The median milliseconds a frame of each contender. They take turns, so that a busy machine slows all alike. */
export async function race(
  contenders: { canvas: HTMLCanvasElement | null; frame(count: number): void }[],
): Promise<number[]> {
  const times = contenders.map((): number[] => []);
  for (let round = 0; round < ROUNDS; round++) {
    for (const [index, { canvas, frame }] of contenders.entries()) {
      const began = performance.now();
      for (let count = 0; count < FRAMES_A_ROUND; count++) frame(round * FRAMES_A_ROUND + count);
      times[index].push((performance.now() - began) / FRAMES_A_ROUND);
      // The drawing must not run into the next round.
      finish(canvas);
      await new Promise(resolve => setTimeout(resolve));
    }
  }
  return times.map(each => each.sort((a, b) => a - b)[ROUNDS / 2]);
}
