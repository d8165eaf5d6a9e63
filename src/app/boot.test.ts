/*
 * Boots the whole game in a headless world and checks what a launch leaves behind: an ended
 * splash, the console's globals, the registered managers, and hooks that reach the game's
 * inventory. The manager lists are static and outlive a single launch, so the tests can see
 * whether a second one adds duplicates.
 */
import { expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { convertDesc } from '@/config/convertDesc';
import { DbManager } from '@/config/DbManager';
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { type HeadlessOptions, HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { GameManager } from '@/foundation/managers/GameManager';
import { Manager } from '@/foundation/managers/Manager';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { mgrItems } from '@/systems/mgrItems';
import { boot } from './boot';
import { Proxy as CommandProxy } from './spare/Proxy';

/**
 * Counts the ends of the splash over two steps. The count is returned as a plain number, so ends
 * during later steps won't show in it. The globals given here replace any in the options.
 */
function launch(options: HeadlessOptions) {
  let splashEnds = 0;
  const game = new HeadlessWorld({ ...options, globals: { tavo_splash: { end: () => splashEnds++ } } }).start(boot);
  game.step(2);
  return { game, splashEnds };
}

test('a main scene that fails to load is an error, and still ends the splash', () => {
  const { game, splashEnds } = launch({});

  expect(splashEnds).toBe(1);
  // Exactly one such line may appear, so a report of success beside the error would fail too.
  expect(game.logs.filter(line => line.text.startsWith('游戏加载')).map(line => line.level)).toEqual(['error']);
});

test('the console finds the tables and the filling of descriptions from the start', () => {
  const { globals } = launch({}).game;

  expect(globals.db).toBe(db);
  expect(globals.convertDesc).toBe(convertDesc);
});

test("a second launch registers each manager once, with the framework's replaced ones switched off", () => {
  launch({ readFile: readBuiltFile });
  launch({ readFile: readBuiltFile });

  // The names stand in the order of the init calls in FrameworkInitializer. The four that are off
  // are RecordManager, TipManager, AluManager and ItemManager.
  expect(Manager._managerInstances.map(manager => (manager.bEnabled ? manager.name : 'off')).join()).toBe(
    'CopManager,off,off,off,off,GuideManager,ChannelManager,StatisticalManager,AdManager',
  );
  // Stored records find their managers by these keys.
  const recordManagers = WillResetRecordManager.__willResetManagers__;
  // Changes with the number of managers that keep a resettable record.
  expect(recordManagers).toHaveLength(31);
  expect(recordManagers.map(manager => manager.RECORD_KEY)).toEqual(
    GameManager._managerInstances.map(({ name }) => name),
  );
});

test("the item hooks and the debug commands reach the game's inventory, and report only what it took", () => {
  const { game } = launch({ readFile: readBuiltFile });
  // The managers load once the tables are in, and the step below gives this callback its chance to
  // run.
  DbManager.loadDb(() => {
    Manager.loadAllManagers();
    GameManager.loadAllManagers();
  });
  game.step();
  const before = mgrItems.getItemAmount(ITEM_ID.COIN);

  // The last argument multiplies the amounts: 5 coins times 3 are 15. The unknown item is left out
  // of the result and stops nothing.
  const granted = FrameworkAdapter.ItemManager_addItems(
    [
      [ITEM_ID.COIN, 5],
      ['no such item', 1],
    ],
    3,
  );
  // Amounts arrive as text. The second isn't a number, so it must be refused and add nothing.
  const answers = ['100', 'many'].map(amount => CommandProxy.use(['ADD_ITEM', ITEM_ID.COIN, amount]));

  expect(granted).toEqual([[ITEM_ID.COIN, 15]]);
  expect(answers).toEqual([ERROR_CODE.SUCCESS, ERROR_CODE.PARAM_ERROR]);
  // 15 from the hook and 100 from the command make 115.
  expect(mgrItems.getItemAmount(ITEM_ID.COIN)).toBe(before + 115);
});
