/*
 * Taps quickly or in rhythm on the screens and compares what the player owns before and after. The
 * first suite collects the tappable places of a screen with `spots`, taps each eight times, and
 * where that changed the save, holds it against a single tap in a fresh game. The other tests look
 * at places that lie under a dialog's buttons or its closing hint, where a tap meant for the
 * dialog lands once it is gone. Paths name the places in failure messages; the places themselves
 * are plain points, so they can be used again in another game of the same window size.
 */
import { describe, expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import type { Rect } from '@/engine/math/Rect';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import { mgrItems } from '@/systems/mgrItems';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiList } from '@/toolkit/components/UiList';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { findTarget, tapTargetOf } from '@/toolkit/input/nearMisses';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { isShown, reach } from '../../tools/headless/findObjects';
import type { Game } from '../../tools/headless/Game';
import role from '../../tools/shot/scenes/role';
import { belongings as ownedThings } from '../faults/belongings';
import { present } from '../systems/startManagers';
import { AD_MS, savedText, screens, showScreen, startMidGame } from './scenes';

const PHONE = { width: 360, height: 640 };
const LAPTOP = { width: 1440, height: 790 };
/** The design area at its lowest and at its highest, at its widest, and between. */
const WINDOWS = [PHONE, { width: 360, height: 720 }, { width: 360, height: 840 }, LAPTOP];
/** Of a list's cells, which all do the same. */
const CELLS = 2;
const TAPS = 8;
/** Seconds from tap to tap, so that none counts as a quick one. */
const BEAT = 0.65;

/** The story has nothing to tap, the debug menus are not the player's, and the last states show nothing else to tap. */
const LEFT_OUT =
  /^PanelStartPlot|^PanelPicker|^PanelLabel|^looks|Apprearance-lock|-(buy|max|new|plain|hatching|crack|grow|light|empty)$/;
const names = Object.keys(screens).filter(name => !LEFT_OUT.test(name));

const show = async (name: string, frameSize: typeof PHONE) => {
  const game = await startMidGame({ frameSize });
  await showScreen(game, name);
  return game;
};

/** What the player has, without the clock's notes. */
function belongings(game: Game): object {
  const { mgrGameTimer: _clock, ...rest } = JSON.parse(savedText(game)).MAIN;
  return rest;
}

const targetAt = (place: Point) => tapTargetOf(findTarget(UiRoot.inst, place));

/** The middle of everything that can be tapped. */
function spots(): Map<string, Point> {
  const found = new Map<string, Point>();
  const visit = (object: UiObject, path: string) => {
    if (!isShown(object)) return;
    const { x, y } = FguiTools.getGlobalBoundingBox(object).center;
    // An object whose middle is covered by something else is passed over, since a tap there would
    // reach the other one.
    if (object.isTapTarget && targetAt({ x, y }) === object) found.set(path, new Vec2(x, y));
    if (!(object instanceof UiComponent)) return;
    const children = object instanceof UiList ? object.children.slice(0, CELLS) : object.children;
    for (const child of children) visit(child, `${path}/${child.name || object.getChildIndex(child)}`);
  };
  for (const panel of ViewManager.getPanels()) visit(panel, panel.viewName);
  // Added without asking what lies there, so that the corner of the screen is tried as well.
  return found.set('the shade', { x: 8, y: 8 });
}

async function tapAt(game: Game, place: Point, times: number): Promise<object> {
  // Runs eight beats of 0.15 seconds, 1.2 in all, however few of them tap. One tap and eight are
  // thus compared after the same stretch of time.
  for (let tap = 0; tap < TAPS; tap++) {
    if (tap < times) game.touch(place);
    game.step(0.15);
    await game.world.settle();
  }
  // These 1 + 1 = 2 seconds let a one-second ad that a tap has started end before the belongings
  // are read.
  game.step(AD_MS / 1000 + 1);
  await game.rest();
  return belongings(game);
}

describe('quick taps on anything', () => {
  // Window sizes alternate by index: the first name gets the phone, the second the laptop, the
  // third the phone again.
  test.each(names.map((name, index) => [name, index % 2 === 0 ? PHONE : LAPTOP] as const))(
    'in %s save no more than one does',
    async (name, frameSize) => {
      let game = await show(name, frameSize);
      for (const [path, place] of spots()) {
        const before = belongings(game);
        const hasChanged = JSON.stringify(await tapAt(game, place, TAPS)) !== JSON.stringify(before);
        if (hasChanged) {
          game = await show(name, frameSize);
          // Has to be looked up anew, as the objects of the game before are not those of this one.
          // It must also come before the tap, which may remove it.
          const pressed = targetAt(place);
          const afterOne = await tapAt(game, place, 1);
          // A button that stays may be meant again and again.
          const isGone = targetAt(place) !== pressed;
          // Eight taps have to start from the same save as the one tap did, hence a third game.
          game = await show(name, frameSize);
          if (isGone) expect(await tapAt(game, place, TAPS), path).toEqual(afterOne);
          // The eight taps have used this game up. If the button stayed, they were not made, and
          // the game just started serves the next place.
          if (isGone) game = await show(name, frameSize);
        } else {
          // Nothing owned has changed, so the same game goes on. Its panels are closed first
          // because the taps may have opened others.
          ViewManager.closeAllPanels(true);
          await showScreen(game, name);
        }
      }
      expect(game.errors).toEqual([]);
    },
  );
});

test.each(WINDOWS)(
  'whoever levels up in a steady rhythm loses nothing when his experience has run out, in a window of $width × $height',
  async frameSize => {
    const game = await startMidGame({ frameSize });
    const open = (name: string) => {
      ViewManager.closeAllPanels(true);
      return showScreen(game, name);
    };
    const boxOf = (place: Point) => FguiTools.getGlobalBoundingBox(present(targetAt(place)));
    const dialogButtons: Rect[] = [];
    for (const name of names.filter(each => each in role)) {
      await open(name);
      const isInDialog = (path: string) => path.startsWith(`${ViewManager.getTopPanelViewName()}/dialog/`);
      // The box is measured while the dialog is still open; after the next `open` the same point
      // would have another target.
      for (const [path, place] of spots()) if (isInDialog(path)) dialogButtons.push(boxOf(place));
    }

    await open('PanelMain');
    const levelUp = reach('CC_buttonLevelUp');
    // Keeps the places of the main screen that overlap a dialog button. The path is checked first,
    // so `boxOf` is not asked about the shade, where there may be no target.
    const bared = [...spots()].filter(([path, place]) => {
      return path.startsWith('PanelMain') && dialogButtons.some(button => button.intersects(boxOf(place)));
    });
    for (const [path, place] of bared) {
      await open('PanelMain');
      // Takes away exactly what is there: 300 would become 300 − 300 = 0. `before` is read after
      // this, so that the loss does not count.
      mgrItems.addItemAmount(ITEM_ID.EXP, -mgrItems.getItemAmount(ITEM_ID.EXP));
      const before = ownedThings();
      for (const next of [place, levelUp, place, levelUp]) {
        game.touch(next);
        game.step(BEAT);
        await game.world.settle();
      }
      expect(ownedThings(), path).toEqual(before);
    }
  },
);

test.each(['PanelEquipmentInfo', 'PanelRemainWearedDetail'])(
  'whoever taps twice where a reward over %s says how to close it strengthens nothing',
  async name => {
    const game = await show(name, PHONE);
    await game.tap('CC_buttonFreeAd');
    await game.until(() => game.isShown('PanelGetItemDialog'));
    await game.rest();
    // Measured while the reward is open, because the second tap has to hit the same point when the
    // hint is gone.
    const hint = FguiTools.getGlobalBoundingBox(game.find('PanelGetItemDialog/closeHint')).center;
    await game.tapAt(hint);
    expect(game.panels).not.toContain('PanelGetItemDialog');
    const before = ownedThings();
    await game.tapAt(hint);
    expect(ownedThings()).toEqual(before);
  },
);
