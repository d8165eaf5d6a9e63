// Runs in the page, beside the game.
import { director } from '@/engine/director';
import { resources } from '@/engine/resources/resources';
import { world } from '@/engine/world';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { ViewManager } from '@/ui/ViewManager';
import { OPENERS } from '../../battle/openBattle';
import { PANEL_SAMPLES } from '../../headless/panelSamples';
import { growToMidGame } from '../../shot/midGame';
import { passLoading } from '../../shot/passLoading';
import { step } from '../../shot/scene';

/**
 * Each value is a function, so a panel's context is made when `open` asks for it, after `prepare`
 * has grown the record.
 */
const samples = new Map<string, () => object | undefined>(Object.entries(PANEL_SAMPLES));

/** Answers the names of the panels that can be opened. */
export async function prepare(): Promise<string[]> {
  await passLoading();
  ViewManager.closeAllPanels(true);
  growToMidGame();
  await step(8);
  // Clears whatever has opened during those steps, so that the first visit starts with no panel.
  await closeAll();
  return [...samples.keys()];
}

/**
 * A name without a sample opens with an undefined context. The tick gives the panel one update
 * before the caller steps further.
 */
export function open(name: string): void {
  const panel = ViewManager.createPanel(name, samples.get(name)?.());
  if (!panel) throw new Error(`${name} is no panel`);
  ViewManager.openPanel(panel);
  director.tick();
}

export function openBattle(stage: number): void {
  mgrGameStage._debugSetCurStage(stage);
  OPENERS.main(stage);
}

export async function closeAll(): Promise<void> {
  // Returns only once no panel is listed. Closing is asked again after each short step, as one
  // request need not empty the list.
  while (ViewManager.getPanels().length > 0) {
    ViewManager.closeAllPanels(true);
    await step(0.1);
  }
}

export const draw = () => globalThis.vesqoraTest?.draw();

/**
 * Tiles count as zero while the world has no display.
 */
export const pictureBytes = () => resources.pictureBytes + (world.display?.tileBytes ?? 0);
