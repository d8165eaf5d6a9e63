import { GuideManager } from '@/ui/guide/GuideManager';
import type { Game } from '../../tools/headless/Game';

/** A point beside every dialog. */
export const SHADE = { x: 8, y: 8 };

/** Waits for a text to show anywhere, as a tip does when its turn comes. */
export const sees = (game: Game, text: string) => game.until(() => game.texts().includes(text), 5);

/** Waits for the dialog that shows what was granted, and closes it. */
export async function takeItems(game: Game): Promise<void> {
  await game.until(() => game.panels.includes('PanelGetItemDialog'), 5);
  await game.rest();
  await game.tapAt(SHADE);
}

/** Taps where the guide's finger points, once it does. */
export async function follow(game: Game, guideId: number, stepIndex: number, target: string): Promise<void> {
  await game.until(
    () => GuideManager.getRunnungGuideId() === guideId && GuideManager.getRunningStepIndex() === stepIndex,
    5,
  );
  await game.until(() => game.isShown('PanelGuide/cc_tip'), 5);
  await game.rest();
  await game.tap(target);
}
