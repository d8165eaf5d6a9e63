// Runs in the page, beside the game.
import { director } from '@/engine/director';
import { resources } from '@/engine/resources/resources';
import { ViewManager } from '@/ui/ViewManager';
import { show } from '../../shot/inPage';

export { clearScreen, grow, panelNames } from '../../shot/inPage';

let context: object | undefined;

/** Comes to the panel as its picture does, and notes what it was opened with. */
export async function meet(name: string): Promise<void> {
  await show(name);
  context = ViewManager.getPanelByViewName(name)?.context;
  if (!context) throw new Error(`${name} has not opened.`);
}

/** From now on released pictures go at once. */
export function leaveNoPictures(): void {
  resources.textures.roomBytes = 0;
}

export async function reopen(name: string): Promise<void> {
  const panel = ViewManager.createPanel(name, context);
  if (panel) ViewManager.openPanel(panel);
  await globalThis.vesqoraTest?.settle();
  if (!panel?.isResourceLoaded()) throw new Error(`${name} has not loaded.`);
  director.tick();
}
