/*
 * Boots the whole game headless, with chosen storage, host, platform and file reader, and watches
 * how it gets from the loading panel to its first screen. Tests that only care about the outcome
 * await `startGame`; those that must act in mid-load use `launch`, change something, and then call
 * `finishLoading`. What was loaded is read from the `mgrGameStage` singleton, the panels and the
 * collected errors, and a fault is simulated by a reader or a host that fails on demand.
 */
import { describe, expect, test } from 'vitest';
import { GUIDE_ID } from '@/config/ids/guides';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import type { Manifest } from '@/engine/resources/manifest';
import { MANIFEST_FILE } from '@/engine/resources/resources';
import { Storage } from '@/foundation/Storage';
import { FAILURE, type Feature, SUCCESS } from '@/host/Host';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { GuideManager } from '@/ui/guide/GuideManager';
import type { Game } from '../../tools/headless/Game';
import { type GameOptions, prepareGame, startGame } from '../../tools/headless/startGame';

const progressOf = (game: Game) => game.panel('PanelLoading').progressBar.value;
const hasSent = (game: Game, cmd: string) => game.requests.some(request => request.cmd === cmd);

/** Reads the built files, but not that of one resource while `isLost` says so. */
function readWithout(path: string, isLost = () => true) {
  const manifest: Manifest = JSON.parse(new TextDecoder().decode(readBuiltFile(MANIFEST_FILE)));
  // `path` has to be a resource of the manifest: with no entry, the `in` test below throws a
  // TypeError for every file while `isLost` holds.
  const entry = manifest.resources[path];
  return (file: string) => {
    // `isLost` is asked again on each read, so a test brings the file back by flipping its own
    // variable, without a new reader.
    if (isLost() && 'file' in entry && file === entry.file) throw new Error('offline');
    return readBuiltFile(file);
  };
}

async function launch(options: GameOptions): Promise<Game> {
  const game = prepareGame(options);
  await game.launch();
  // Stops once the panel itself can be inspected, while loading tasks may still be open; callers
  // go on with `step`, `until` or `finishLoading`.
  await game.until(() => game.panel('PanelLoading').isResourceLoaded());
  return game;
}

test('the game starts without a host and without an error, and again with what it saved, on the way to the next stage', async () => {
  const game = await startGame({ stage: 5 });
  mgrGameStage.selectStage(2);
  await game.restart();
  expect([mgrGameStage.curStage, mgrGameStage.getSelectStage(), game.errors]).toEqual([5, 5, []]);
});

test('the bar stands still while a task waits, and the title comes from the host', async () => {
  // The command gets no answer, so its task stays open until the test sends the result itself
  // further down.
  const silentClock: Feature = { commands: { '/c/checkTimeChange': () => undefined } };
  const game = await launch({ host: [silentClock], switches: { b_single_player_game: false } });
  game.step(20);
  const { completedTaskCount, taskCount } = game.panel('PanelLoading').taskManager;
  // The bar is the plain share of finished tasks, so 3 of 12 would show 25, and the long wait has
  // not moved it beyond that.
  expect(progressOf(game)).toBeCloseTo((100 * completedTaskCount) / taskCount);
  expect(progressOf(game)).toBeLessThan(50);
  expect(game.panel('PanelLoading').getController('title')?.selectedPage).toBe('维斯寇拉');
  expect(game.isShown('CC_buttonAge')).toBe(false);

  game.host?.tell('/c/checkTimeChangeResult', { bChange: false, serverTime: game.world.clock.now() });
  await game.finishLoading();
});

test('the age button shows the rating that the host gives, and an unknown game name no title', async () => {
  const baseInfo = { gameName: '别名', isShowAgeLevelInfo: true, ageLevelInfo: '十二岁以上' };
  const game = await launch({ host: [{ baseInfo }] });
  await game.until(() => game.isShown('CC_buttonAge'));
  await game.tap('CC_buttonAge');
  expect(game.texts('PanelPrompt')).toEqual(['十二岁以上', '确定']);
  expect([game.panel('PanelLoading').getController('title')?.selectedPage, game.errors]).toEqual(['无', []]);
});

test('a database that cannot be loaded is shown as such and tried again', async () => {
  let isOffline = true;
  const game = await launch({ readFile: readWithout('cfg/db', () => isOffline) });
  game.step(3);
  expect(game.texts().join()).toContain('加载失败');
  // No restart follows: loading can finish only if the running game asks for the database again by
  // itself.
  isOffline = false;
  await game.finishLoading();
});

test('a record that cannot be read is told before the new game begins', async () => {
  // The stored text breaks off inside a key, so parsing it as JSON fails.
  const game = await launch({ storage: new Map([['vesqora', '{"MAIN":{"mgrRole']]) });
  await game.until(() => game.texts().join().includes('存档无法读取'));
  // Time passes before the tap, and the button must still be there: the message waits for the
  // player.
  game.step(5);
  await game.tap('cc_button1');
  await game.finishLoading();
  await game.restart();
  expect(game.errors).toEqual([]);
});

test('the patcher has the bar until it has finished', async () => {
  const game = await launch({ platform: { os: 'windows' } });
  await game.until(() => game.texts().join().includes('正在下载补丁：'));
  await game.until(() => game.texts().join().includes('加载中：'));
  // This would fail if the game's own loading began with a bar that the patcher had left full.
  expect(progressOf(game)).toBeLessThan(50);
  await game.finishLoading();
});

describe('the cloud save', () => {
  const cloud = (answer: object): Feature => ({
    baseInfo: { isSupportUserCloudStorage: true },
    commands: { '/c/getUserCloudStorage': () => ({ ...answer }) },
  });

  test('is chosen before the managers load', async () => {
    const data = JSON.stringify({ MAIN: { mgrRole: { level: 9 }, mgrGameStage: { curStageId: 7 } }, __version__: 1 });
    await startGame({ host: [cloud({ code: SUCCESS, data })] });
    expect(mgrGameStage.curStage).toBe(7);
  });

  test('may be pushed before the tables are there', async () => {
    const data = JSON.stringify({ MAIN: { mgrRole: { level: 9 }, mgrGameStage: { curStageId: 7 } }, __version__: 1 });
    let isOffline = true;
    // An empty list still gives a host, one without features, which `tell` needs.
    const game = await launch({ host: [], readFile: readWithout('cfg/db', () => isOffline) });
    game.host?.tell('/c/coverLocalStorage', { data });
    game.step(0.5);
    // The pushed record alone must not start the managers while their tables are lacking.
    expect(game.world.logs.filter(({ text }) => text.includes('mamager加载'))).toEqual([]);
    isOffline = false;
    await game.finishLoading();
    expect(mgrGameStage.curStage).toBe(7);
  });

  test('may be pushed later, with its finished guides, and leaves no screen that shows the record before', async () => {
    const game = await startGame({ host: [], guides: true });
    const guide = { completedGuideIds: [GUIDE_ID.FIRST_VICTORY, GUIDE_ID.LEVEL_UP], manualMarkCompleteGuideIds: {} };
    const data = JSON.stringify({ MAIN: { mgrRole: { level: 9 }, guide }, __version__: 1 });
    await game.open('PanelMain');
    // Taken before the equipment panel opens, so the comparison below demands that this panel is
    // gone and the main one is there.
    const { panels } = game;
    await game.open('PanelEquipmentInfo', { part: 'WEAPON' });
    game.host?.tell('/c/coverLocalStorage', { data });
    game.step(0.1);
    await game.rest();
    expect(game.panels).toEqual(panels);
    GuideManager.manualMarkComplete(GUIDE_ID.EQUIPMENT);
    // `toMatchObject` compares arrays in full, so the list must hold the two pushed guides and
    // nothing else: the one just marked by hand does not enter it.
    expect(Storage.getData('guide')).toMatchObject({ completedGuideIds: [GUIDE_ID.FIRST_VICTORY, GUIDE_ID.LEVEL_UP] });
  });

  test('may fail, and the local record is played', async () => {
    const game = await startGame({ stage: 3, host: [cloud({ code: FAILURE })] });
    expect([mgrGameStage.curStage, game.errors]).toEqual([3, ['获取云存档失败!']]);
  });
});

describe('the first screen', () => {
  test.each<[string, GameOptions]>([
    ['PanelStartPlot', { newPlayer: true }],
    ['PanelGame', { newPlayer: true, switches: { b_close_start_plot: true } }],
    ['PanelMain', { firstScreen: true, switches: { b_close_start_plot: true } }],
  ])('is %s with %j', async (name, options) => {
    const game = await startGame(options);
    await game.until(() => game.panels.length > 0, 5);
    await game.rest();
    expect([game.panels, game.errors]).toEqual([[name], []]);
  });

  test("is the main screen when the first battle's map cannot be loaded", async () => {
    const readFile = readWithout('cfg/stages/Map1');
    const game = await startGame({ newPlayer: true, switches: { b_close_start_plot: true }, readFile });
    await game.until(() => game.panels.includes('PanelMain'), 5);
  });

  // The battle is one stage behind the record, but not below the first: 4 gives 3, and 1 stays 1.
  test.each([
    [4, 3],
    [1, 1],
  ])('of a launch from a feed at stage %i is a battle of stage %i', async (stage, fought) => {
    const feed: Feature = { channelInfo: { isLaunchGameFromChannelFeed: true } };
    const game = await startGame({ stage, host: [feed], firstScreen: true });
    await game.until(() => hasSent(game, '/c/reportChannelFeedSceneLoaded'), 5);
    expect(game.panel('PanelGame').context.stageId).toBe(fought);
    expect(mgrGameStage.getSelectStage()).toBe(stage);
  });
});
