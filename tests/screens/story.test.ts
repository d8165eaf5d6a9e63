/*
 * Tests the opening story and the notice for a newly unlocked place in a headless game. The story
 * is followed scene by scene into stage 1, and then under trouble: a stage that fails to load, and
 * a stored copy that the host pushes during loading. The panels left open at the end show where
 * the player has arrived. The last test takes an unlock notice from its animation to the opened
 * place.
 */
import { expect, test } from 'vitest';
import { db } from '@/config/db';
import { GUIDE_ID } from '@/config/ids/guides';
import { Panels } from '@/config/Panels';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { BattleLoader } from '@/systems/rules/BattleLoader';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import { startGame } from '../../tools/headless/startGame';
import { Network } from '../faults/Network';

const OLD_PLAYER = {
  MAIN: { mgrRole: { level: 9 }, mgrGameStage: { curStageId: 7, curSelectStageId: 7, stageRevengeCount: 9 } },
  __version__: 1,
};

test('the story tells its five scenes in turn, forgets the guides and leads into stage 1', async () => {
  const game = await startGame({ stage: 7, record: { guide: { completedGuideIds: [GUIDE_ID.LEVEL_UP] } } });
  expect(GuideManager.isGuideCompleted(GUIDE_ID.LEVEL_UP)).toBe(true);
  // Opening the story is itself what clears the completed guides, so the check needs no step in
  // between.
  await game.open('PanelStartPlot');
  expect(GuideManager.isGuideCompleted(GUIDE_ID.LEVEL_UP)).toBe(false);

  game.step(2.6);
  for (const opening of ['翠竹山下', '一夜之间', '师父把剑', '山路上', '少侠云起']) {
    // The panel's whole text must be one sentence with its full stop at the end, so a remnant of
    // the scene before would fail the match.
    expect(game.texts('PanelStartPlot').join('')).toMatch(new RegExp(`^Z*${opening}[^。]*。$`));
    await game.tapAt({ x: 360, y: 1200 });
    game.step(3.2);
  }
  // The joined list equals the name only when no other panel is open, so the story must be gone
  // too. The player was at stage 7, yet stage 1 is now selected.
  await game.until(() => game.panels.join() === 'PanelGame');
  expect([mgrGameStage.getSelectStage(), game.errors]).toEqual([1, []]);
});

test('the main screen follows the story when stage 1 cannot be loaded', async () => {
  // Just the stage files fail. Everything else is read as usual, so the game starts normally and
  // the fault first shows when the story wants to lead on.
  const readFile = (file: string) => {
    if (file.startsWith('cfg-stages-')) throw new Error('offline');
    return readBuiltFile(file);
  };
  const game = await startGame({ newPlayer: true, readFile });
  expect(game.panels).toEqual(['PanelStartPlot']);
  await game.until(() => game.panels.join() === 'PanelMain', 60);
});

test.each([
  ['an empty copy', '{}', 'PanelGame'],
  ['the copy of an old player', JSON.stringify(OLD_PLAYER), 'PanelMain'],
])('%s that the host pushes while stage 1 loads leaves nobody in the story', async (_, data, next) => {
  const game = await startGame();
  // The delay keeps stage 1 loading long enough for the host's message to arrive in the middle of
  // it.
  new Network(game.world).delaySeconds = 20;
  ViewManager.openPanel(Panels.PanelStartPlot);
  await game.until(() => BattleLoader.bLoading, 120);
  // An empty copy lets the new player go on into the battle, while the copy of an old player leads
  // to the main screen.
  MsgHandler.sendMsg(BaseMsg.SDK_COVER_LOCAL_STORAGE_RESULT, { data });
  await game.until(() => game.panels.join() === next, 200);
});

test('the unlock notice breaks its lock, stays until it is confirmed, and opens the place in the camp', async () => {
  const record = { mgrPlayMethod: { playedUnlockPlayMethodIds: ['RUNE', 'RELIC', 'CLOSET'] } };
  const game = await startGame({ stage: 9, record });
  // The notice for GEMSTONE is dealt with first, so that the one which comes up on the main screen
  // is for SHOP.
  mgrPlayMethod.playUnlockNewPlayMethod('GEMSTONE');
  mgrPlayMethod.endUnlockPlayMethod();
  await game.rest();
  await game.tap('CC_buttonOk');
  await game.open('PanelMain');

  const notice = game.panel('PanelUnlockNewPlayMethod');
  const shop = db.get_from_play_method_db('SHOP');
  // A tap in the corner must not dismiss the notice. The short step after it gives the animation
  // time to swap the closed lock for the open one.
  await game.tapAt({ x: 10, y: 10 });
  game.step(0.4);
  expect([notice.loaderIcon.url, notice.loaderName.url]).toEqual([shop?.icon, shop?.nameIcon]);
  expect([notice.labelDesc.text, notice.lock.visible, notice.unlock.visible]).toEqual([shop?.desc, false, true]);

  await game.tap('CC_buttonOk');
  await game.until(() => game.isShown('CC_titleShop'));
  expect([game.isShown('CC_lockShop'), mgrPlayMethod.isPlayMethodUnlocked('SHOP')]).toEqual([false, true]);
  expect(game.errors).toEqual([]);
});
