import { Component } from '../Component';
import { clamp } from '../math/scalar';
import type { AudioClip } from '../resources/assets';
import { type Voice, world } from '../world';

interface Playback {
  voice: Voice | undefined;
  /** When the recording would have begun, in seconds of running time. */
  began: number;
  seconds: number;
}

const sounding = new Set<AudioSource>();
const runningSeconds = () => world.clock.elapsed() / 1000;

/** Plays one sound at a time. It keeps its own time, so it behaves the same where nothing can be heard. */
export class AudioSource extends Component {
  /** Counts from the next `play`. */
  loop = false;
  #clip: AudioClip | null = null;
  #volume = 1;
  #playback: Playback | null = null;
  #pausedAt = 0;

  static stopAll(): void {
    for (const source of sounding) source.stop();
  }

  get clip(): AudioClip | null {
    return this.#clip;
  }

  set clip(value: AudioClip | null) {
    if (value !== this.#clip) this.stop();
    this.#clip = value;
  }

  get volume(): number {
    return this.#volume;
  }

  set volume(value: number) {
    this.#volume = clamp(value, 0, 1);
    this.#playback?.voice?.setVolume(this.#volume);
  }

  get playing(): boolean {
    return this.#playback !== null && (this.loop || runningSeconds() < this.#playback.began + this.#playback.seconds);
  }

  get currentTime(): number {
    if (!this.#playback) return this.#pausedAt;
    if (!this.playing) return 0;
    const time = runningSeconds() - this.#playback.began;
    const { start, end } = this.#loopOf(this.#playback.seconds);
    return this.loop && time >= end ? start + ((time - start) % (end - start)) : time;
  }

  set currentTime(value: number) {
    const { playing } = this;
    this.stop();
    this.#pausedAt = value;
    if (playing) this.play();
  }

  /** Goes on after a pause; otherwise starts from the beginning, a loop from that of its first round. */
  play(): void {
    if (!this.#clip) return;
    const pausedAt = this.#pausedAt;
    this.stop();
    const { file, seconds } = this.#clip.nextTake();
    const loop = this.loop ? this.#loopOf(seconds) : undefined;
    const offset = Math.max(pausedAt, loop?.start ?? 0);
    const isHeard = loop !== undefined || offset > 0 || this.#clip.claimStart(world.clock.elapsed());
    const voice = isHeard ? world.audio?.play(file, { volume: this.#volume, offset, loop }) : undefined;
    this.#playback = { voice, began: runningSeconds() - offset, seconds };
    for (const source of sounding) {
      if (!source.playing) sounding.delete(source);
    }
    sounding.add(this);
  }

  pause(): void {
    const time = this.currentTime;
    this.stop();
    this.#pausedAt = time;
  }

  stop(): void {
    this.#playback?.voice?.stop();
    this.#playback = null;
    this.#pausedAt = 0;
    sounding.delete(this);
  }

  /** Plays a sound to its end beside the source's own. */
  playOneShot(clip: AudioClip, volumeScale = 1): void {
    if (!clip.claimStart(world.clock.elapsed())) return;
    world.audio?.play(clip.nextTake().file, { volume: this.#volume * volumeScale, offset: 0 });
  }

  override onDestroy(): void {
    this.stop();
  }

  #loopOf(seconds: number): { start: number; end: number } {
    return { start: this.#clip?.entry.loopStart ?? 0, end: this.#clip?.entry.loopEnd ?? seconds };
  }
}
