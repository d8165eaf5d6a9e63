import { AudioSource } from '@/engine/audio/AudioSource';
import { director } from '@/engine/director';
import { Node } from '@/engine/Node';
import { AudioClip } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { world } from '@/engine/world';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { BaseMsg } from './BaseMsg';
import { clamp } from './helpers/numbers';
import { log } from './log';
import { MsgHandler } from './MsgHandler';
import { Storage } from './Storage';

const HOST_PAUSE_TAG = 'sdk';
/** An effect that takes longer to load has missed its moment. All blows of that time would sound at once. */
const LATEST_START_MILLISECONDS = 500;

/** Plays one looping music track and any number of effects. */
export class mgrSound extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrSound';
  /** The volumes have keys of their own, so that they outlast a reset of the game. */
  static readonly RECORD_KEY_MUSIC_VOLUME = 'music_volume';
  static readonly RECORD_KEY_SOUND_VOLUME = 'sound_volume';

  /** What the player chose, from 0 to 1. A pause silences the sources and leaves these alone. */
  private static musicVolume = 1;
  private static effectVolume = 1;
  /** The track that should play, also while it loads. */
  private static playingMusicSoundId: string | null = null;
  private static playingMusicAudioClip: AudioClip | null = null;
  private static readonly loadingMusicIds = new Set<string>();
  /** The effects that were asked for and not stopped since, so that one which is stopped while it loads stays silent. */
  private static readonly wantedEffectIds = new Set<string>();
  private static readonly allAudioClips = new Map<string, AudioClip>();
  /** How much each tag ducks the music. */
  private static readonly mixerData = new Map<string, number>();
  private static readonly pauseTags = new Set<string>();
  private static _nodeRoot?: Node;
  private static _musicSource?: AudioSource;
  /** A pool for each effect, as large as the most of it that ever played at once. */
  private static readonly _effectSources = new Map<string, AudioSource[]>();

  static override init(): void {
    super.init();
    this.playingMusicSoundId = null;
    this.playingMusicAudioClip = null;
    this._nodeRoot = undefined;
    this._musicSource = undefined;
    this.loadingMusicIds.clear();
    this.wantedEffectIds.clear();
    this.allAudioClips.clear();
    this.mixerData.clear();
    this.pauseTags.clear();
    this._effectSources.clear();
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    MsgHandler.registerListeners(this, {
      [BaseMsg.SDK_SOUND_PAUSE]: () => this.pauseSound(HOST_PAUSE_TAG),
      [BaseMsg.SDK_SOUND_RESUME]: () => this.resumeSound(HOST_PAUSE_TAG),
      MSG_SCENE_LOADED: this.onMsgSceneLoaded,
    });
    this._musicSource ??= this.createSource('music');
  }

  static override loadRecord(): void {
    this.setMusicVomue(storedVolume(this.RECORD_KEY_MUSIC_VOLUME), true);
    this.setEffectVolume(storedVolume(this.RECORD_KEY_SOUND_VOLUME), true);
  }

  /** Asks for no write: a slider calls this all through a drag, and asks when that ends. */
  static override saveRecord(): void {
    Storage.setData(this.RECORD_KEY_MUSIC_VOLUME, this.musicVolume);
    Storage.setData(this.RECORD_KEY_SOUND_VOLUME, this.effectVolume);
  }

  static getUrl(soundId: string): string {
    return `sound/${soundId}`;
  }

  static getPlayingMusicSoundId(): string | null {
    return this.playingMusicSoundId;
  }

  static getMusicVolmue(): number {
    return this.musicVolume;
  }

  static getEffectVolume(): number {
    return this.effectVolume;
  }

  static setMusicVomue(volume: number, noSave = false): void {
    this.musicVolume = volume;
    this._resumeMusic();
    if (!noSave) this.saveRecord();
  }

  static setEffectVolume(volume: number, noSave = false): void {
    this.effectVolume = volume;
    this.applyEffectVolume();
    if (!noSave) this.saveRecord();
  }

  /** Switches to a track. Of several that are asked for while they load, only the last plays. */
  static playMusic(soundId: string): void {
    log.log('playMusic', soundId);
    if (soundId === this.playingMusicSoundId && this.playingMusicAudioClip) return;

    this.stopMusic();
    this.playingMusicSoundId = soundId;
    if (this.loadingMusicIds.has(soundId)) {
      log.log('mgrSound.play music loading', soundId);
      return;
    }
    this.loadingMusicIds.add(soundId);
    this.withClip(soundId, clip => {
      this.loadingMusicIds.delete(soundId);
      if (!clip) log.warn('mgrSound.play load audio faild!', this.getUrl(soundId));
      if (soundId !== this.playingMusicSoundId) return;
      if (clip) this.startMusic(clip);
      else this.playingMusicSoundId = null;
    });
  }

  /** An effect that can't be loaded, or not in time, is silent. A looping one may begin late. */
  static playSound(soundId: string, loop = false): void {
    const asked = world.clock.elapsed();
    this.wantedEffectIds.add(soundId);
    this.withClip(soundId, clip => {
      const isLate = !loop && world.clock.elapsed() - asked > LATEST_START_MILLISECONDS;
      if (!clip || isLate || !this.wantedEffectIds.has(soundId)) return;
      const source = this.idleEffectSource(soundId);
      cue(source, clip, loop);
      source.volume = this.audible(this.effectVolume);
      source.play();
    });
  }

  static stopEffect(soundId: string): void {
    this.wantedEffectIds.delete(soundId);
    for (const source of this._effectSources.get(soundId) ?? []) source.stop();
  }

  static stopAll(): void {
    for (const soundId of this.wantedEffectIds) this.stopEffect(soundId);
    this.stopMusic();
  }

  /** Calls back whether or not the clip could be loaded. */
  static preload(soundId: string, done?: (soundId: string) => void): void {
    this.withClip(soundId, () => done?.(soundId));
  }

  /** Ducks the music by `amount`, from 0 to 1. The amounts of all tags add up. */
  static setMixerData(tag: string, amount: number): void {
    this.mixerData.set(tag, amount);
    this.applyMusicVolume();
  }

  static cleanMixerData(): void {
    this.mixerData.clear();
    this.applyMusicVolume();
  }

  /** Silences everything until every tag that paused has resumed. */
  static pauseSound(tag: string): void {
    log.info('暂停声音', tag);
    this.pauseTags.add(tag);
    this._resumeMusic();
    this.applyEffectVolume();
  }

  static resumeSound(tag: string): void {
    log.info('恢复声音', tag);
    this.pauseTags.delete(tag);
    this._resumeMusic();
    this.applyEffectVolume();
  }

  /** Lets the music go on, as after an ad. Music that nobody could hear waits instead. */
  static _resumeMusic(): void {
    const source = this._musicSource;
    this.applyMusicVolume();
    if (!source?.clip) return;
    if (this.audible(this.musicVolume) === 0) source.pause();
    else if (!source.playing) source.play();
  }

  private static onMsgSceneLoaded(): void {
    log.log('mgrSound.onMsgSceneLoaded');
    this._resumeMusic();
  }

  private static audible(volume: number): number {
    return this.pauseTags.size > 0 ? 0 : Math.max(volume, 0);
  }

  private static applyMusicVolume(): void {
    let ducking = 0;
    for (const amount of this.mixerData.values()) ducking = clamp(ducking + amount, 0, 1);
    if (this._musicSource) this._musicSource.volume = (1 - ducking) * this.audible(this.musicVolume);
  }

  private static applyEffectVolume(): void {
    for (const pool of this._effectSources.values()) {
      for (const source of pool) source.volume = this.audible(this.effectVolume);
    }
  }

  private static startMusic(clip: AudioClip): void {
    if (!this._musicSource) return;
    cue(this._musicSource, clip, true);
    this.playingMusicAudioClip = clip;
    this._resumeMusic();
  }

  private static stopMusic(): void {
    this.playingMusicAudioClip = null;
    if (!this._musicSource) return;
    this._musicSource.stop();
    this._musicSource.clip = null;
  }

  /** Calls back at once with a clip that was loaded before, and with none when the load fails. */
  private static withClip(soundId: string, use: (clip?: AudioClip) => void): void {
    const cached = this.allAudioClips.get(soundId);
    if (cached) {
      use(cached);
      return;
    }
    resources.load(this.getUrl(soundId), AudioClip, (_error, clip) => {
      if (clip) this.allAudioClips.set(soundId, clip);
      use(clip ?? undefined);
    });
  }

  private static idleEffectSource(soundId: string): AudioSource {
    const pool = this._effectSources.get(soundId) ?? [];
    const idle = pool.find(source => !source.playing);
    if (idle) return idle;

    const source = this.createSource(soundId);
    this._effectSources.set(soundId, [...pool, source]);
    return source;
  }

  private static createSource(name: string): AudioSource {
    if (!this._nodeRoot) {
      this._nodeRoot = new Node('sound');
      director.addPersistentNode(this._nodeRoot);
    }
    const node = new Node(name);
    this._nodeRoot.addChild(node);
    return node.addComponent(AudioSource);
  }
}

function storedVolume(key: string): number {
  const volume = Storage.getData(key);
  return typeof volume === 'number' ? clamp(volume, 0, 1) : 1;
}

/** Readies a source to play a clip from its beginning. */
function cue(source: AudioSource, clip: AudioClip, loop: boolean): void {
  source.stop();
  source.clip = clip;
  source.loop = loop;
}
