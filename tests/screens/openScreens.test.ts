/*
 * Checks that open screens keep up with changes made elsewhere. The first test changes the amounts
 * of all materials while a screen is open, then uses the same screen, freshly opened, as the
 * measure of what it should show; no expected texts are written down. The second follows a bubble
 * through taps on its button and beside it. The screens come from the table in `scenes`, less
 * those that `LEFT_OUT` matches.
 */
import { expect, test } from 'vitest';
import { ITEM_CATEGORY } from '@/config/Const';
import { db } from '@/config/db';
import { mgrItems } from '@/systems/mgrItems';
import { ViewManager } from '@/ui/ViewManager';
import type { Game } from '../../tools/headless/Game';
import { screens, showScreen, startMidGame } from './scenes';
import { SHADE } from './taps';

/** These show nothing of the bag, or change something themselves each time that they are opened for a picture. */
const LEFT_OUT =
  /^(looks|PanelStartPlot|PanelPicker|PanelLabel|PanelPvp|PanelRoleInfo)|Stage|stage|Realm|Energy|PetLearn|-(lock|buy|new|merge|exchange|success|hatching|crack|grow)$/;
const names = Object.keys(screens).filter(name => !LEFT_OUT.test(name));

/**
 * Sets an amount rather than adding one: the difference to what is held is added, so going from 1
 * to 500 adds 499 and going from 1 to 0 adds -1.
 */
function holdOfEach(amount: number): void {
  for (const { id, category } of Object.values(db.get_item_db())) {
    if (category === ITEM_CATEGORY.MATERIALS) mgrItems.addItemAmount(id, amount - mgrItems.getItemAmount(id));
  }
}

/** Clocks run on while a screen is opened anew. */
const textsOf = (game: Game) => game.texts().filter(text => !/\d\d:\d\d/.test(text));

test.each(names)('%s, while it is open, follows what is given and what is spent elsewhere', async name => {
  const game = await startMidGame();
  await showScreen(game, name);
  for (const amount of [500, 0]) {
    // It follows every change, not only the first.
    holdOfEach(1);
    // The step separates the two changes. Without it the screen could meet them as one, and a
    // listener that works only once would go unnoticed.
    game.step(0.1);
    holdOfEach(amount);
    game.step(1.1);
    const seen = textsOf(game);
    ViewManager.closeAllPanels(true);
    await showScreen(game, name);
    expect(seen).toEqual(textsOf(game));
  }
  expect(game.errors).toEqual([]);
});

test.each([
  ['PanelMain-stage-info', 'CC_nodeEnergyInfo', 'CC_buttonEnergyDetail'],
  ['PanelPet-star', 'CC_nodeSkillTip', 'CC_petSkill2'],
])('in %s the bubble leaves when its button is tapped again, and at any other touch', async (name, bubble, button) => {
  const game = await startMidGame();
  await showScreen(game, name);
  // `showScreen` leaves these screens with the bubble already open, so the first look is `true`.
  // The button then hides it and shows it again, and the touch on `SHADE` hides it.
  const seen = [game.isShown(bubble)];
  const tapAndLook = async (tap: Promise<void>) => {
    await tap;
    seen.push(game.isShown(bubble));
  };
  await tapAndLook(game.tap(button));
  await tapAndLook(game.tap(button));
  await tapAndLook(game.tapAt(SHADE));
  expect([seen, game.errors]).toEqual([[true, false, true, false], []]);
});
