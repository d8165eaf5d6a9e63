/*
 * Checks what a player would hear, by listing the audio sources that play at a volume above 0.
 * Clips load asynchronously the first time, so a test steps or advances the game before it
 * listens. Once loaded, a clip is cached and starts within the call to `playSound`.
 */
import { expect, test } from 'vitest';
import { AudioSource } from '@/engine/audio/AudioSource';
import { director } from '@/engine/director';
import { GameManager } from '@/foundation/managers/GameManager';
import { MsgHandler } from './MsgHandler';
import { mgrSound } from './mgrSound';
import { Storage } from './Storage';
import { launchFoundation } from './testing/launchFoundation';

/**
 * One second long, so `advance(2)` outlasts an effect, while looping music plays on.
 */
const clip = { kind: 'audio', takes: [{ file: 'take.mp3', seconds: 1 }] };
const manifest = { resources: { 'sound/town': clip, 'sound/battle': clip, 'sound/hit': clip } };

function launchSound() {
  const launch = launchFoundation({ readFile: () => new TextEncoder().encode(JSON.stringify(manifest)) });
  mgrSound.init();
  GameManager.loadAllManagers();
  return launch;
}

const sources = () => director.scene.getComponentsInChildren(AudioSource);
const heard = () =>
  sources()
    .filter(source => source.playing && source.volume > 0)
    .map(source => `${source.clip?.name} ${source.volume}`);

// The first track's load ends, or fails, when `battle` is already the wanted one. Its callback
// must neither start it nor clear the wanted track.
test.each(['town', 'missing'])('a track that is asked for while "%s" loads is the one that plays', first => {
  const { game } = launchSound();
  mgrSound.playMusic(first);
  mgrSound.playMusic('battle');
  game.advance(5);

  expect([heard(), mgrSound.getPlayingMusicSoundId()]).toEqual([['battle 1'], 'battle']);
});

test('effects overlap on sources of their own, which are used again', () => {
  const { game } = launchSound();
  mgrSound.playSound('hit');
  mgrSound.playSound('hit');
  game.step();
  mgrSound.setEffectVolume(0.3);
  expect(heard()).toEqual(['hit 0.3', 'hit 0.3']);

  // Both effects have ended by now, so the next one finds an idle source and the count stays the
  // same.
  game.advance(2);
  const sourceCount = sources().length;
  mgrSound.playSound('hit');
  expect([heard(), sources().length]).toEqual([['hit 0.3'], sourceCount]);
});

test('a looping effect that is stopped while it loads never begins', () => {
  const { game } = launchSound();
  mgrSound.playSound('hit', true);
  // Takes the effect off the wanted list, which the load's callback looks at before it plays.
  mgrSound.stopEffect('hit');
  game.advance(2);

  expect(heard()).toEqual([]);
});

test('a pause lasts through a change of volume and a reload, until its last tag resumes', () => {
  const { game } = launchSound();
  mgrSound.playMusic('town');
  game.step();
  MsgHandler.sendMsg('SDK_SOUND_PAUSE');
  mgrSound.pauseSound('ad');
  mgrSound.setMusicVomue(0.5);
  // Runs `onLoad` again, which reads the volumes but leaves the pause tags; only `init` clears
  // those.
  GameManager.loadAllManagers();
  mgrSound.resumeSound('ad');
  mgrSound.playSound('hit');
  game.advance(2);
  expect(heard()).toEqual([]);
  // The pause silences the sources without touching the chosen volumes, so 0.5 is stored and not
  // 0.
  expect(['music_volume', 'sound_volume'].map(Storage.getData)).toEqual([0.5, 1]);

  MsgHandler.sendMsg('SDK_SOUND_RESUME');
  expect(heard()).toEqual(['town 0.5']);
});

test('the mixer ducks the music by the sum of its tags', () => {
  const { game } = launchSound();
  mgrSound.playMusic('town');
  game.step();
  mgrSound.setMixerData('voice', 0.25);
  mgrSound.setMixerData('dialog', 0.5);
  // The tags add up to 0.75, which leaves 1 - 0.75 = 0.25 of the music.
  expect(heard()).toEqual(['town 0.25']);

  mgrSound.cleanMixerData();
  expect(heard()).toEqual(['town 1']);
});

test('effects that were asked for during a long load have missed their moment, but a looping one begins', () => {
  const { game } = launchSound();
  // Ends each load after 2 seconds on the game's clock, so `advance` decides when it is done.
  const load = (_file: string, _seconds: number, done: (error: null) => void) =>
    game.clock.setTimeout(() => done(null), 2000);
  Object.assign(game, { audio: { load, play: () => ({ setVolume() {}, stop() {} }) } });
  mgrSound.playSound('town', true);
  // The blows fall at 0, 0.3, 0.6, 0.9 and 1.2 seconds. Even the last waits at least 0.8 seconds
  // for its clip, beyond the limit of 500 milliseconds.
  for (let blow = 0; blow < 5; blow++) {
    mgrSound.playSound('hit');
    game.advance(0.3);
  }
  game.advance(0.6);
  expect(heard()).toEqual(['town 1']);

  mgrSound.playSound('hit');
  expect(heard()).toEqual(['town 1', 'hit 1']);
});
