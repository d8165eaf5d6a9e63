/*
 * Drives headless games through the screens and checks what a player can see and reach there.
 * controlsIn walks down from the root or from one panel and returns the visible slots, buttons and
 * gear cells, whose names and boxes are then compared. The expected slots come from the rows of
 * channel_slot_db, so a row whose slot shows on none of the SCREENS fails the first test.
 */
import { expect, test } from 'vitest';
import { CustomChannelSlot } from '@/channel/slots/CustomChannelSlot';
import { Rect } from '@/engine/math/Rect';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiRoot } from '@/toolkit/components/UiRoot';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { FguiTools } from '@/ui/touch/FguiTools';
import slotRows from '../../content/tables/channel_slot_db';
import { isShown } from '../../tools/headless/findObjects';
import { startGame } from '../../tools/headless/startGame';
import { sampleChannel } from '../../tools/shot/sampleChannel';
import { SCREENS, VETERAN, visit } from './screens';

/** All that a browser can offer. */
const PLAIN_PAGE = { channelInfo: { isShareEnabled: true, isSupportRecordShare: true } };

const isSlot = (object: UiObject) => object instanceof CustomChannelSlot;
const placeOf = (slot: CustomChannelSlot) => `${slot.getModuleId()} in ${slot.getOwnerViewName()}`;

/** The slots, buttons and cells of gear that show. */
function controlsIn(object: UiObject = UiRoot.inst): UiObject[] {
  if (!isShown(object)) return [];
  // A match ends the walk, so a button inside a slot is neither counted apart nor reported as
  // overlapping the slot that holds it.
  if (isSlot(object) || /^cc_(button|nodePart)/i.test(object.name)) return [object];
  return object instanceof UiComponent ? object.children.flatMap(controlsIn) : [];
}

/** Neighbours may touch. */
function insideOf(object: UiObject): Rect {
  const { x, y, width, height } = FguiTools.getGlobalBoundingBox(object);
  // Boxes at 0 to 100 and 100 to 200 become 1 to 99 and 101 to 199, so a shared edge is no
  // overlap.
  return new Rect(x + 1, y + 1, width - 2, height - 2);
}

test.each([
  { width: 720, height: 1280 },
  { width: 720, height: 1680 },
  { width: 960, height: 1280 },
])(
  'where a host offers everything, each row has its slot and nothing overlaps at $width by $height',
  async frameSize => {
    const game = await startGame({ ...VETERAN, frameSize, host: [sampleChannel()] });
    const whole = new Rect(0, 0, frameSize.width, frameSize.height);
    const shown: string[] = [];
    const faults: string[] = [];
    for (const [name, screen] of Object.entries(SCREENS)) {
      await visit(game, screen);
      const controls = controlsIn();
      shown.push(...controls.filter(isSlot).map(placeOf));
      for (const [index, control] of controls.entries()) {
        const box = insideOf(control);
        if (isSlot(control) && !whole.containsRect(box)) faults.push(`${name}: ${control.name} is cut off`);
        // Starting behind the current index meets each pair once and keeps a control from being
        // compared with itself.
        for (const other of controls.slice(index + 1)) {
          if (box.intersects(insideOf(other))) faults.push(`${name}: ${control.name} meets ${other.name}`);
        }
      }
    }
    const rows = Object.values(slotRows).flatMap(byPanel => Object.values(byPanel));
    // Sorting ignores the order but keeps duplicates, so a slot that shows twice fails just as a
    // missing one does.
    expect(shown.sort()).toEqual(rows.map(({ moduleId, viewName }) => `${moduleId} in ${viewName}`).sort());
    expect([...faults, ...game.errors]).toEqual([]);
  },
);

/** In units of the layout. */
const THUMB = 60;

/** He may still be tapping them as the last monster falls. */
test.each([
  [360, 640],
  [390, 664],
  [390, 844],
  [768, 1024],
  [1024, 768],
  [1366, 768],
  [1920, 950],
])(
  'in a window of %i by %i neither the loot nor the result of a battle offers anything near the marks',
  async (width, height) => {
    const game = await startGame({ ...VETERAN, frameSize: { width, height }, host: [sampleChannel()] });
    // These screens are opened without visit, because its clearScreen would come between them and
    // the marks of PanelGame are still measured below. The step that visit would make follows by
    // hand.
    await SCREENS.battle(game);
    await SCREENS.loot(game);
    await SCREENS.result(game);
    game.step(0.6);
    const controls = (['PanelGameBag', 'PanelGameSettlement'] as const).flatMap(name => controlsIn(game.panel(name)));
    expect(controls.filter(isSlot).map(({ name }) => name)).toEqual(['style_ad', 'video_recorder', 'link_share']);
    // The check above also proves that the list is not empty; Math.max of nothing is -Infinity and
    // would let any distance pass.
    const lowest = Math.max(...controls.map(control => insideOf(control).yMax));
    const marks = game.panel('PanelGame').getMarks();
    // y grows downwards. Both boxes are shrunk by one unit, so a real gap of 58 measures 60 and is
    // still too small.
    expect(Math.min(...marks.map(mark => insideOf(mark).yMin)) - lowest).toBeGreaterThan(THUMB);
  },
);

test('a plain page shows only sharing and recording', async () => {
  const game = await startGame({ ...VETERAN, host: [PLAIN_PAGE] });
  const shown = new Set<string>();
  for (const screen of Object.values(SCREENS)) {
    await visit(game, screen);
    for (const slot of controlsIn().filter(isSlot)) shown.add(slot.getModuleId());
  }
  expect(shown).toEqual(new Set(['link_share', 'video_recorder']));
  expect(game.errors).toEqual([]);
});

test.each([
  ['PanelEnergy', 'CC_buttonClose', 'PanelShortcut'],
  ['PanelPvp', 'CC_buttonBack', 'PanelSubscribe2'],
  ['PanelShop', 'CC_buttonBack', 'PanelFollow'],
] as const)('leaving %s by %s brings up %s alone, and on a plain page nothing', async (panel, button, offer) => {
  for (const host of [sampleChannel(), PLAIN_PAGE]) {
    const game = await startGame({ ...VETERAN, host: [host] });
    await game.open(panel);
    await game.tap(button);
    // The exact list also proves that the panel left behind is closed.
    expect(game.panels).toEqual(host === PLAIN_PAGE ? [] : [offer]);
  }
});
