/*
 * Launches twice over the same storage, so that what the key chord leaves behind in the first run
 * takes effect in the second.
 */
import { expect, test } from 'vitest';
import { JsonAsset } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { TaskManager } from '@/foundation/TaskManager';
import { launchFoundation } from '@/foundation/testing/launchFoundation';
import { PreloadAllResource } from './PreloadAllResource';

test('the chord records the next run, and then offers its log', () => {
  const storage = new Map<string, string>();
  const downloads: string[] = [];
  const launch = () => {
    const { game } = launchFoundation({ storage });
    Object.assign(game, { page: { alert: () => {}, download: (_: string, text: string) => downloads.push(text) } });
    PreloadAllResource.init();
    PreloadAllResource.preLoadRes(new TaskManager());
    // The path loaded twice appears once in the log below, and the scene is listed without its
    // folder.
    for (const path of ['cfg/a', 'scene/town', 'cfg/a']) resources.load(path, JsonAsset);
    game.key('CTRL_LEFT', 'KEY_P');
  };
  launch();
  // The first run was not recorded, so its chord offers no download.
  expect(downloads).toEqual([]);
  launch();

  expect(JSON.parse(downloads[0]).res_log).toEqual([
    { url: 'cfg/a', type: 2 },
    { url: 'town', type: 15 },
  ]);
  // The mark is gone after the recorded run, so a further launch would not record by itself.
  expect(storage.has('b_record_res')).toBe(false);
});
