/*
 * Runs guides made up for the test over the dialog of the fixtures and checks their steps, their
 * record and the overlay that steers the player. addGuide writes the steps into the live table
 * under one id, and runGuide also starts the guide and waits for its panel. The tests then tap as
 * a player would, or let game time pass, and read the state from GuideManager, the open panels and
 * the dialog's calls. A tap on something covered is rejected with the name of what covers it.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { db } from '@/config/db';
import type { GuideRow } from '@/config/tables/progress';
import { Rect } from '@/engine/math/Rect';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Storage } from '@/foundation/Storage';
import { findSights, isText } from '@/ui/guide/findSights';
import { GuideManager } from '@/ui/guide/GuideManager';
import { adjustArea, placeTip } from '@/ui/guide/guideGeometry';
import { GuideType, MaskType } from '@/ui/guide/guideTypes';
import { mgrTip } from '@/ui/tips/mgrTip';
import { FguiTools } from '@/ui/touch/FguiTools';
import { type GuideStepDesign, say, tap } from '../../content/tables/rules/guideSteps';
import type { Game } from '../../tools/headless/Game';
import { startGame } from '../../tools/headless/startGame';
import { overlayFaults } from '../../tools/play/overlayFaults';
import { addTestViews, open, TestDialog } from './fixtures';

const ID = 9000;
const TAP_OK = tap('TestDialog/buttonOk', '点「确定」');

let game: Game;
let dialog: TestDialog;

/**
 * The place in the argument list becomes the step number, and a second call replaces the earlier
 * rows. Loading the record comes last, after the table has the new rows.
 */
function addGuide(...steps: GuideStepDesign[]): void {
  const rows: GuideRow[] = steps.map((design, step) => ({ ...design, id: ID, step, desc: '' }));
  Object.assign(db.get_guide_db(), { [ID]: rows });
  GuideManager.loadRecord();
}

async function runGuide(...steps: GuideStepDesign[]): Promise<void> {
  addGuide(...steps);
  GuideManager.tryStartGuide(ID);
  await game.until(() => game.panels.includes('PanelGuide'));
  await game.rest();
}

const centreOf = (name: string) => FguiTools.getGlobalBoundingBox(game.find(name)).center;

// A fresh game for each test, with guides switched on; the views have to be added before the
// dialog can open.
beforeEach(async () => {
  game = await startGame({ guides: true, stage: 9 });
  addTestViews();
  dialog = open(new TestDialog());
  await game.rest();
});

describe('a guide', () => {
  test('leads through its steps, blocks all but the target, and is remembered', async () => {
    await runGuide(TAP_OK, say('好了'));
    await expect(game.tap('cc_buttonArea')).rejects.toThrow('cc_maskBlackHole');
    const { x, y } = centreOf('CC_buttonOk');
    // Taps through the world directly, whose y runs the other way, hence the subtraction from the
    // screen height of 1280.
    game.world.tap({ x, y: 1280 - y });
    expect(dialog.calls).toContain('ok');
    game.step(0.2);
    expect([GuideManager.getRunningStepIndex(), game.texts('PanelGuide')]).toEqual([1, ['好了']]);

    await game.tapAt({ x: 10, y: 10 });
    expect([GuideManager.hasGuideRunning(), game.panels]).toEqual([false, ['TestDialog']]);
    expect(Storage.getData('guide')).toMatchObject({ completedGuideIds: [ID] });
    // Reads the record back from storage, so completion is shown to have been saved and not just
    // remembered.
    GuideManager.loadRecord();
    expect(GuideManager.isGuideCompleted(ID)).toBe(true);
    GuideManager.resetGuide();
    expect([GuideManager.isGuideCompleted(ID), game.errors]).toEqual([false, []]);
  });

  test('frames a tab at the foot of the screen together with its name', async () => {
    await game.open('PanelGemstone');
    await runGuide(tap('PanelGemstone/buttonMenuBox', '去找金蟾'));
    const [name] = findSights(game.find('CC_buttonMenuBox')).filter(isText);
    // The boxes are cloned because both are needed at once, and neither should depend on an object
    // that the next call might use again.
    const [frame, title] = [game.find('cc_holeFrame'), name].map(each => FguiTools.getGlobalBoundingBox(each).clone());
    expect(frame.containsRect(title)).toBe(true);
  });

  test('starts on its event, waits between steps, and sends their messages', async () => {
    const heard: unknown[] = [];
    MsgHandler.registerListeners(dialog, { SHOW_MSG_TIP: text => heard.push(text) });
    // Its message is expected right after the click that starts the step, without a tap to finish
    // it, whereas endMsg of the first step goes out when that step ends.
    const second = say('乙', { after: ['TestDialog/buttonOk/click'], send: ['SHOW_MSG_TIP', 'second'] });
    addGuide({ ...say('甲', { after: ['TestDialog/buttonArea/click'] }), endMsg: ['SHOW_MSG_TIP', 'first'] }, second);
    await game.tap('cc_buttonArea');
    game.step(0.1);
    await game.tapAt({ x: 10, y: 10 });
    expect([heard, game.panels]).toEqual([['first'], ['TestDialog']]);

    await game.tap('CC_buttonOk');
    game.step(0.1);
    expect(heard).toEqual(['first', 'second']);
  });

  test('in strict mode blocks the screen between two steps, until its time is up', async () => {
    // The second step waits for a click on a button that the mask covers, so without the limit of
    // 2 seconds the guide could not go on.
    GuideManager.setStrictMode(true, 2);
    await runGuide(say('甲'), say('乙', { after: ['TestDialog/buttonOk/click'] }));
    await game.tapAt({ x: 10, y: 10 });
    await expect(game.tap('CC_buttonOk')).rejects.toThrow('cc_maskWhite');
    game.step(2);
    await game.tap('CC_buttonOk');
    await game.until(() => game.texts().includes('乙'), 1);
  });

  test('is cancelled when its target goes, and starts again from its first step', async () => {
    await runGuide(say('甲'), TAP_OK);
    await game.tapAt({ x: 10, y: 10 });
    // Takes the target away during the second step. The guide counts as neither running nor
    // completed, and the restart shows '甲' again, which needs no target.
    dialog.close(true);
    game.step(0.1);
    expect([GuideManager.hasGuideRunning(), GuideManager.isGuideCompleted(ID), game.panels]).toEqual([
      false,
      false,
      [],
    ]);

    GuideManager.tryStartGuide(ID);
    game.step(0.2);
    expect(game.texts('PanelGuide')).toEqual(['甲']);
  });

  test.each([60, 10])('lets go of a target that stays out of reach, at %i pictures a second', async pictures => {
    await runGuide(TAP_OK);
    dialog.buttonOk.touchable = false;
    const play = (seconds: number, picturesThen = pictures) => {
      for (let picture = 0; picture < seconds * picturesThen; picture++) {
        // Adds to the clock what a picture lasts beyond a sixtieth of a second: nothing at 60 a
        // second, about 83 ms at 10.
        game.world.clock.skip(1000 / picturesThen - 1000 / 60);
        game.step();
      }
      return GuideManager.hasGuideRunning();
    };
    // Three seconds at a third of a picture a second make one single long picture. Such a hitch
    // must not use up the guide's patience, which ends between 1.2 and 1.6 seconds of play that
    // follow it.
    const hitch = play(3, 1 / 3);
    expect([hitch, play(1.2), play(0.4)]).toEqual([true, true, false]);
  });

  test('is not revived by a tap in the moment of its cancelling, nor after the host has switched guides off', async () => {
    await runGuide(TAP_OK, say('乙'));
    MsgHandler.sendMsg('GUIDE_DISABLE_ALL');
    // No step runs between the message and this tap, so the tap arrives while the cancelling is
    // still fresh.
    await game.tap('CC_buttonOk');
    GuideManager.tryStartGuide(ID);
    game.step(0.1);
    expect([GuideManager.hasGuideRunning(), game.panels]).toEqual([false, ['TestDialog']]);
  });

  test.each([
    [{ bRepeat: true }, false],
    [{ bRepeat: true, bManualMarkComplete: true }, true],
  ])('with %o counts as completed: %s', async (fields, isCompleted) => {
    await runGuide({ ...say('甲'), ...fields });
    await game.tapAt({ x: 10, y: 10 });
    expect(GuideManager.isGuideCompleted(ID)).toBe(isCompleted);
    // Holds for both rows: even a repeatable guide that counts as completed is left out of the
    // stored list.
    expect(Storage.getData('guide')).toMatchObject({ completedGuideIds: [] });
  });
});

describe('the overlay', () => {
  test.each([
    [720, 1280],
    [720, 1900],
    [1600, 1280],
  ])('follows a moving target at %i × %i', async (width, height) => {
    game.resize(width, height);
    await runGuide(TAP_OK);
    // The target moves after the guide has settled, and one step must be enough for the frame to
    // catch up.
    dialog.y -= 200;
    game.step();
    expect(centreOf('cc_holeFrame').equals(centreOf('CC_buttonOk'), 0.01)).toBe(true);
    expect(overlayFaults()).toEqual([]);
    await game.tap('CC_buttonOk');
    expect(GuideManager.isGuideCompleted(ID)).toBe(true);
  });

  test('lets the player see for a while what has happened, and swallows his touches', async () => {
    addGuide({ ...say('甲'), delay: 1 });
    GuideManager.tryStartGuide(ID);
    // Waits just for the panel and not for the game to rest, as runGuide would, so the delay has
    // hardly begun when the loop starts.
    await game.until(() => game.panels.includes('PanelGuide'));
    for (let seconds = 0; seconds < 0.9; seconds += 0.1) {
      expect(game.texts('PanelGuide')).toEqual([]);
      // Plain touches, because game.tap rejects when something covers the target. Here they must
      // be swallowed: the first would otherwise finish the step, and the second would press the
      // button.
      game.touch({ x: 10, y: 10 });
      game.touch(centreOf('CC_buttonOk'));
      game.step(0.1);
    }
    expect([dialog.calls.includes('ok'), GuideManager.hasGuideRunning()]).toEqual([false, true]);
    game.step(0.5);
    await game.tapAt({ x: 10, y: 10 });
    expect(GuideManager.isGuideCompleted(ID)).toBe(true);
  });

  test('steps aside for a dialog that opens above it, and comes back', async () => {
    await runGuide(TAP_OK);
    mgrTip.alertPrompt('', '稍等', '确定');
    game.step(0.1);
    expect([game.isShown('PanelGuide/cc_tip'), game.isShown('PanelGuide/cc_maskBlackHole')]).toEqual([false, false]);
    await game.rest();
    await game.tap('cc_button1');
    await game.until(() => game.isShown('PanelGuide/cc_tip'), 1);
  });

  test('a blocking mask blocks its hole too, but not a prompt that opens later', async () => {
    // This mask closes even the hole over the target, but a prompt opened afterwards lies above it
    // and can be answered.
    await runGuide({ ...TAP_OK, maskType: MaskType.white_blockAll });
    await expect(game.tap('CC_buttonOk')).rejects.toThrow('PanelGuide');
    mgrTip.alertPrompt('', '稍等', '确定');
    await game.rest();
    await game.tap('cc_button1');
  });

  test('the drag finger travels from the first target to the second, again and again', async () => {
    const nodeUrls = ['view://TestDialog/buttonArea', 'view://TestDialog/buttonOk'];
    await runGuide({ ...TAP_OK, guideType: GuideType.drag, nodeUrls });
    const isOn = (name: string) => () => centreOf('cc_fingerDrag').equals(centreOf(name), 0.01);
    await game.until(isOn('CC_buttonOk'), 1);
    // Being back on the first target so soon after the second shows that the movement starts over.
    await game.until(isOn('cc_buttonArea'), 0.4);
  });

  // One number widens the hole on all sides: 100 − 8 = 92 and 50 + 16 = 66. In the pair the second
  // is for the vertical, where 0 still leaves 1 on either side, giving 199 and 52. A positive
  // vertical offset moves the hole up, from 200 to 190.
  test.each([
    [{ nodeAreaExt: [8] }, [92, 192, 66, 66]],
    [{ nodeAreaExt: [8, 0] }, [92, 199, 66, 52]],
    [{ nodeAreaOffset: [5, 10] }, [105, 190, 50, 50]],
  ])('%o shapes the hole', (look, [x, y, width, height]) => {
    expect(adjustArea(new Rect(100, 200, 50, 50), look)).toMatchObject({ x, y, width, height });
  });

  // The result is the centre of the tip, 10 away from the target: above it 600 − 10 − 50 = 540,
  // and an unknown side means below, 650 + 10 + 50 = 710. For rightTop x stops at 660, because
  // half the tip and a margin of 10 must fit before 720.
  test.each([
    ['top', 650, 540],
    ['left', 540, 625],
    ['anything', 650, 710],
    ['rightTop', 660, 540],
  ])('a tip to the side "%s" stays inside the screen', (tipDir, x, y) => {
    const place = placeTip(
      new Rect(600, 600, 100, 50),
      { width: 100, height: 100 },
      { width: 720, height: 1280 },
      { tipDir },
    );
    expect(place).toEqual({ x, y });
  });
});
