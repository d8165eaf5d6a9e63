import { director } from '@/engine/director';
import { input } from '@/engine/input/input';
import { UiRoot } from '@/toolkit/components/UiRoot';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { reach, toScreen } from '../headless/findObjects';

/** Brings a screen into the state in which it is pictured. It runs in the page, on a mid-game record, with no panel open. */
export type Scene = () => unknown;

/** Moves a page on that stands still, or waits for one that goes by the real clock. */
export async function step(seconds: number): Promise<void> {
  const frames = Math.ceil(seconds * 60);
  if (globalThis.vesqoraTest) return globalThis.vesqoraTest.step(frames);
  const end = director.totalFrames + frames;
  while (director.totalFrames < end) await new Promise(requestAnimationFrame);
}

export async function until(isDone: () => unknown, seconds = 60): Promise<void> {
  for (let waited = 0; !isDone(); waited += 0.1) {
    if (waited > seconds) throw new Error(`Waited in vain for ${isDone}`);
    await step(0.1);
  }
}

/** Lets the screen come to rest, then touches an object, or the one at a path such as "PanelShop/CC_list/0". */
export async function tap(target: UiObject | string): Promise<void> {
  await step(0.6);
  await until(() => UiRoot.inst.inputProcessor.isAwaited(reach(target)));
  const point = toScreen(reach(target));
  input.feedTouch('start', point, 0);
  input.feedTouch('end', point, 0);
  await step(0.1);
}
