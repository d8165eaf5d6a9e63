/*
 * Checks that panels don't depend on the window they were opened in, and that clicks on the border
 * beside the game reach a dialog's shade. `lookAt` starts a game, opens one panel, changes the
 * window and has `placesOf` record the rectangle of each visible object; two such records must
 * then be equal.
 */
import { expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { UiComponent } from '@/toolkit/components/UiComponent';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { mgrTip } from '@/ui/tips/mgrTip';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { PANEL_SAMPLES } from '../../tools/headless/panelSamples';
import { startGame } from '../../tools/headless/startGame';
import { growToMidGame } from '../../tools/shot/midGame';

type Size = [width: number, height: number];
type Sample = [name: string, context?: () => object];

const WIDE: Size = [1280, 720];
const TALL: Size = [360, 900];

/** Where everything that shows lies, by its path. */
function placesOf(object: UiObject, path = '', places: Record<string, string> = {}): Record<string, string> {
  const { x, y, width, height } = FguiTools.getGlobalBoundingBox(object);
  // Whole pixels, so that tiny rounding differences between two layouts don't count.
  places[path] = [x, y, width, height].map(Math.round).join(' ');
  const children = object instanceof UiComponent ? object.children : [];
  for (const [index, child] of children.entries()) {
    // The index keeps siblings of one name apart. A hidden child is left out with all that it
    // holds.
    if (child.node.activeInHierarchy) placesOf(child, `${path}/${index} ${child.name}`, places);
  }
  return places;
}

/** Opens the panel in one window, and looks at it in another. */
async function lookAt([name, sample]: Sample, [width, height]: Size, seen: Size): Promise<Record<string, string>> {
  const game = await startGame({ stage: 30, frameSize: { width, height } });
  growToMidGame();
  const panel = ViewManager.createPanel(name, sample?.());
  if (!panel) throw new Error(`${name} is no panel`);
  ViewManager.openPanel(panel);
  game.step(0.1);
  // Resizes even when the size stays the same, so that both looks go through the same steps and
  // differ only in where the panel opened.
  game.resize(...seen);
  game.step(1);
  return placesOf(panel);
}

test.each<Sample>(Object.entries(PANEL_SAMPLES))(
  '%s looks the same when its window changes as when it opens there',
  async (...sample) => {
    // One look after the other: `ViewManager` is shared, so two games at once would mix their
    // panels.
    expect(await lookAt(sample, WIDE, TALL)).toEqual(await lookAt(sample, TALL, TALL));
    expect(await lookAt(sample, TALL, WIDE)).toEqual(await lookAt(sample, WIDE, WIDE));
  },
);

test('a click on the border beside the game leaves its dialog, and nothing else', async () => {
  const game = await startGame({ frameSize: { width: 1366, height: 768 } });
  await game.open('PanelMain');
  mgrTip.addGotItemTip(ITEM_ID.COIN, 1);
  await game.until(() => game.panels.includes('PanelGetItemDialog'));
  // The second click closes the dialog, and the third shows that the main panel beneath is not
  // closed in turn.
  for (const panels of [['PanelMain', 'PanelGetItemDialog'], ['PanelMain'], ['PanelMain']]) {
    // The first click comes before he can have seen the dialog.
    await game.tapAt({ x: 20, y: 600 });
    game.step(1);
    expect(game.panels).toEqual(panels);
  }
  expect(game.errors).toEqual([]);
});
