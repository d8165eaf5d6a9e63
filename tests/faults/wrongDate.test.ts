import { expect, test } from 'vitest';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Storage } from '@/foundation/Storage';
import { basics } from '@/host/basics';
import { Host } from '@/host/Host';
import { connectService, type Post } from '@/host/service';
import { publishMiddleware } from '@/platform/bridge/TavoSdkMiddleware';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrRole } from '@/systems/mgrRole';
import { lineTo, localService } from '../../tools/headless/localService';
import { startGame } from '../../tools/headless/startGame';

const YEAR_MS = 365 * 86_400_000;

/** A player of the real service, which may be away for a visit, with a device whose date may be wrong. */
async function startVisits() {
  const game = await startGame({ stage: 20 });
  const { clock } = game.world;
  const start = clock.now() - clock.elapsed();
  const line = lineTo(await localService(() => start + clock.elapsed()));
  const away: Post = () => Promise.reject(new Error('away'));

  async function visit({ dateError = 0, isServiceAway = false } = {}): Promise<void> {
    clock.setDate(start + clock.elapsed() + dateError);
    const service = await connectService(isServiceAway ? away : line, () => clock.now());
    new Host(publishMiddleware(game.world.globals), [basics(() => clock.now()), service]).install();
    await game.restart();
  }
  async function upload(level: number): Promise<void> {
    const { MAIN, __version__ } = Storage.record;
    SdkBridgeTavoSDKV7.requestSetCloudStorage(JSON.stringify({ MAIN: { ...MAIN, mgrRole: { level } }, __version__ }));
    await game.rest();
  }
  return { game, visit, upload };
}

test.each([
  ['ahead', YEAR_MS],
  ['behind', -YEAR_MS],
])(
  'a reset on a date that is a year %s keeps away the copies from before it, and no later one',
  async (_, dateError) => {
    const { visit, upload } = await startVisits();
    await visit();
    await upload(28);
    await visit({ dateError, isServiceAway: true });
    WillResetRecordManager.resetAllRecord();
    // The new record has yet to learn the time.
    WillResetRecordManager.resetAllRecord();
    await visit();
    expect(mgrRole.getLevel()).toBe(1);

    await upload(9);
    await visit();
    expect(mgrRole.getLevel()).toBe(9);
  },
);

test('an answer of the clock that was on its way during a reset brings no copy back', async () => {
  const { game, visit, upload } = await startVisits();
  await visit();
  const serverTime = mgrGameTimer.getRealWorldTime();
  game.step(3);
  await upload(28);
  game.step(1);
  WillResetRecordManager.resetAllRecord();
  MsgHandler.sendMsg(BaseMsg.SDK_CHECK_TIME_CHANGE_RESULT, { bChange: false, serverTime, bDeviceTime: false });
  await visit();
  expect(mgrRole.getLevel()).toBe(1);
});
