/*
 * Drives the video recorder's slot by taps and by answers told in the host's name, then looks at
 * the buttons shown and the commands sent. startRecording brings most tests to a running
 * recording, and game.step lets its time pass. A recording can be kept from three seconds on and
 * ends at five minutes, which is where the waits below come from.
 */
import { expect, test } from 'vitest';
import { ChannelModuleVideoRecorder, RECORD_STATUS } from '@/channel/modules/ChannelModuleVideoRecorder';
import { FAILURE } from '@/host/Host';
import type { Game } from '../../tools/headless/Game';
import { sees } from '../screens/taps';
import { present } from '../systems/startManagers';
import { type PublisherOptions, sent, showSlot, startAtPublisher } from './publisher';

async function startRecording(options?: PublisherOptions) {
  const game = await startAtPublisher(options);
  await showSlot(game, 'video_recorder');
  await game.tap('CC_buttonStart');
  game.step(0.1);
  return { game, recorder: present(ChannelModuleVideoRecorder.inst) };
}

const actions = (game: Game) => sent(game, 'recorderGameVideo').map(data => data?.action);

test('a recording that is too short, paused time left out, is dropped with a tip', async () => {
  const { game } = await startRecording();
  game.host?.tell('/c/recorderGameVideoResult', { code: 2 });
  // The host's code 2 pauses the recording, so these ten seconds do not count and the recorded
  // time stays near 0.1 seconds, under the three that are needed.
  game.step(10);
  await game.tap('CC_buttonStop');
  await sees(game, '录屏时间不足3秒，请重新录制！');
  expect(game.isShown('CC_buttonStart')).toBe(true);
});

test('a recording ends by itself after five minutes', async () => {
  const { game } = await startRecording();
  // 0.1 + 298 seconds are still under the limit of 300; three more make 301.1 and pass it.
  game.step(298);
  expect(game.isShown('CC_buttonStop')).toBe(true);
  game.step(3);
  expect(game.isShown('CC_buttonShare')).toBe(true);
});

test('a recording that the host has ended gets no later stop', async () => {
  const { game } = await startRecording();
  game.step(120);
  game.host?.tell('/c/recorderGameVideoResult', { code: 4 });
  game.step(200);
  // 120 + 200 seconds exceed the five minutes, yet no stop goes out, as code 4 has ended the
  // recording already.
  expect([actions(game), game.isShown('CC_buttonShare')]).toEqual([['start'], true]);
});

test('a start during a recording begins it anew', async () => {
  const { game, recorder } = await startRecording();
  recorder.startRecordGameVideo();
  game.step(0.1);
  expect(sent(game, 'recorderGameVideo')).toEqual([
    { action: 'start', isRecordVoice: true, durationTime: 120, type: '1' },
    { action: 'stop', isRecordVoice: true, durationTime: 120, type: '2' },
    { action: 'start', isRecordVoice: true, durationTime: null, type: '1' },
  ]);
  expect(recorder.getRecordStatus()).toBe(RECORD_STATUS.RECORDING);
});

test('a failed answer ends the wish to begin anew', async () => {
  // The command answers nothing, so the test alone decides when an answer comes and with what
  // code.
  const { game, recorder } = await startRecording({
    except: { commands: { '/c/recorderGameVideo': () => undefined } },
  });
  const answer = (code: number, seconds: number) => {
    game.host?.tell('/c/recorderGameVideoResult', { code, action: 'stop' });
    game.step(seconds);
  };
  answer(1, 1);
  recorder.startRecordGameVideo();
  // The second start has sent a stop and waits for its answer to start again. The failure drops
  // that wish, so the later codes 1 and 4 bring no second 'start', and what was recorded can be
  // shared.
  answer(FAILURE, 1);
  answer(1, 5);
  answer(4, 1);
  expect([actions(game), recorder.canShare()]).toEqual([['start', 'stop'], true]);
});

test('the switch in the settings takes the recorder away, also after a restart', async () => {
  const game = await startAtPublisher();
  await game.open('PanelSetting');
  await game.tap('CC_buttonScreenRecording');
  expect(game.texts('CC_buttonScreenRecording')).toEqual(['关']);
  await game.restart();
  expect((await showSlot(game, 'video_recorder')).disableReason).toBe('用户关闭');
});

test.each([
  [true, 'CC_buttonStart'],
  [false, 'CC_buttonShare'],
])('after a failed share, with the reset %s, the slot shows %s', async (bReset, button) => {
  const { game, recorder } = await startRecording({
    except: { commands: { '/c/shareGameVideo': () => ({ code: FAILURE }) } },
  });
  recorder.resetRecordingStatusAfterSharingFailure = bReset;
  game.step(4);
  await game.tap('CC_buttonStop');
  game.step(0.1);
  await game.tap('CC_buttonShare');
  await sees(game, '录屏分享失败');
  expect(game.isShown(button)).toBe(true);
});
