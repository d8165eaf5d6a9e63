/*
 * Turns passing seconds into a position counted in frames and shows the matching moment of the
 * transition. The clip stands in the stage's ticking set while it is both playing and on stage,
 * and changes of either go through the same scheduling step.
 */
import type { Transition } from '../motion/Transition';
import type { ComponentData, Values } from '../packageData';
import { stage, type Ticking } from '../stage';
import { UiComponent } from './UiComponent';

/** An animation that is played by frame numbers. Its frames are moments of its transition "clip". */
export class UiMovieClip extends UiComponent implements Ticking {
  #clip: Transition | undefined;
  #framesPerSecond = 24;
  #playing = true;
  /** In frames, with the fraction that has passed of the current one. */
  #position = 0;
  #range = { from: 0, to: -1 };
  #runsLeft = Number.POSITIVE_INFINITY;
  #onEnd: (() => void) | undefined;

  get frameCount(): number {
    // Both ends count as frames: one second at 24 frames per second gives 25, numbered 0 to 24.
    // Without a transition there is one frame.
    return Math.round((this.#clip?.totalDuration ?? 0) * this.#framesPerSecond) + 1;
  }

  get frame(): number {
    return Math.floor(this.#position);
  }

  set frame(frame: number) {
    this.#moveTo(Math.min(Math.max(frame, 0), this.frameCount - 1));
  }

  get playing(): boolean {
    return this.#playing;
  }

  set playing(playing: boolean) {
    this.#playing = playing;
    this.#schedule(this.node.activeInHierarchy);
  }

  /** Plays from one frame to another (-1: the last), `times` times (0: without end), and rests on the last. */
  playFrames(from = 0, to = -1, times = 0, onEnd?: () => void): void {
    this.#range = { from, to };
    this.#runsLeft = times > 0 ? times : Number.POSITIVE_INFINITY;
    this.#onEnd = onEnd;
    this.frame = from;
    this.playing = true;
  }

  tick(seconds: number): void {
    const { from, to } = this.#range;
    const last = to < 0 ? this.frameCount - 1 : Math.min(to, this.frameCount - 1);
    const position = this.#position + seconds * this.#framesPerSecond;
    // The last frame also gets its full time: with last at 4, the run ends when the position
    // reaches 5.
    if (position < last + 1) {
      this.#moveTo(position);
      return;
    }

    // Infinity less one stays Infinity, so an endless clip starts over here each time. Time beyond
    // the end of a run is dropped.
    this.#runsLeft -= 1;
    if (this.#runsLeft > 0) {
      this.#moveTo(from);
      return;
    }
    const onEnd = this.#onEnd;
    // Cleared before the call, and called after playing has stopped, so that the callback may
    // itself start playFrames without its new settings being undone here.
    this.#onEnd = undefined;
    this.frame = last;
    this.playing = false;
    onEnd?.();
  }

  override getProps(): Values {
    return { ...super.getProps(), frame: this.frame };
  }

  override setProps(values: Values): void {
    super.setProps(values);
    if (values.frame !== undefined) this.frame = values.frame;
  }

  override constructExtension(data: ComponentData): void {
    // Fetched before the frame is set below, which needs the clip both to count the frames and to
    // show the first one.
    this.#clip = this.getTransition('clip');
    this.#framesPerSecond = data.framesPerSecond ?? this.#framesPerSecond;
    this.playing = data.playing ?? true;
    this.frame = 0;
  }

  protected override handleStageChanged(isOnStage: boolean): void {
    super.handleStageChanged(isOnStage);
    this.#schedule(isOnStage);
  }

  #schedule(isOnStage: boolean): void {
    if (this.#playing && isOnStage) stage.ticking.add(this);
    else stage.ticking.delete(this);
  }

  #moveTo(position: number): void {
    this.#position = position;
    this.#clip?.show(position / this.#framesPerSecond);
  }
}
