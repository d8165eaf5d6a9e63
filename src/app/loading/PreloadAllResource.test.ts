/*
 * Tests the recording and the preloading of resources on a simulated foundation. The first test
 * plays two launches over one storage, as a reload would; the second runs a loading list against a
 * manifest made up in memory.
 */
import { expect, test } from 'vitest';
import { CopManager } from '@/config/CopManager';
import { DbManager } from '@/config/DbManager';
import { JsonAsset } from '@/engine/resources/assets';
import { MANIFEST_FILE, resources } from '@/engine/resources/resources';
import { TaskManager } from '@/foundation/tasks/TaskManager';
import { launchFoundation } from '@/foundation/testing/launchFoundation';
import database from '../../../content/tables/database';
import { PreloadAllResource } from './PreloadAllResource';

test('the chord records the next run, and then offers its log', () => {
  const storage = new Map<string, string>();
  const downloads: string[] = [];
  const launch = () => {
    const { game } = launchFoundation({ storage });
    Object.assign(game, { page: { alert: () => {}, download: (_: string, text: string) => downloads.push(text) } });
    PreloadAllResource.init();
    PreloadAllResource.preLoadRes(new TaskManager());
    // The repeated path must be logged once, and the `scene/` prefix must decide the type even
    // though the asset is asked for as JSON.
    for (const path of ['cfg/a', 'scene/town', 'cfg/a']) resources.load(path, JsonAsset);
    game.key('CTRL_LEFT', 'KEY_P');
  };
  launch();
  // The first chord only sets the flag in storage. Recording begins when the next launch finds it.
  expect(downloads).toEqual([]);
  launch();

  expect(JSON.parse(downloads[0]).res_log).toEqual([
    { url: 'cfg/a', type: 2 },
    { url: 'town', type: 15 },
  ]);
  expect(storage.has('b_record_res')).toBe(false);
});

test.each([
  ['true', 120],
  ['false', 0],
])('with the switch at %s, %d logged resources are there when the loading list ends', (switchValue, loadedCount) => {
  // With 120 entries in 50 slices, each slice takes ceil(120 / 50) = 3, so 40 slices load
  // something and the last 10 are empty.
  const res_log = Array.from({ length: 120 }, (_, index) => ({ url: `cfg/${index}`, type: 2 }));
  const paths = ['cfg/res_log', ...res_log.map(({ url }) => url)];
  const manifest = { resources: Object.fromEntries(paths.map(path => [path, { kind: 'json', file: path }])) };
  // Every path but the manifest yields the same log, which is enough because only the presence of
  // the other files is checked.
  const readFile = (file: string) =>
    new TextEncoder().encode(JSON.stringify(file === MANIFEST_FILE ? manifest : { res_log }));
  const { game } = launchFoundation({ readFile });
  DbManager.install(database);
  CopManager.init();
  CopManager.onLoad();
  CopManager.setRemoteCops({ i_preload_res: switchValue });
  const usualConcurrency = resources.maxConcurrency;

  const loading = new TaskManager();
  // `init` clears the static flag that the case before has set. Without it `preLoadRes` would add
  // no tasks.
  PreloadAllResource.init();
  PreloadAllResource.preLoadRes(loading);
  loading.start();
  game.advance(1);

  // The 53 tasks are reading the log, raising the concurrency, 50 slices and restoring the
  // concurrency. The number is the same with the switch off.
  expect([loading.isCompleted(), loading.taskCount, resources.maxConcurrency]).toEqual([true, 53, usualConcurrency]);
  expect(res_log.filter(({ url }) => resources.get(url, JsonAsset))).toHaveLength(loadedCount);
});
