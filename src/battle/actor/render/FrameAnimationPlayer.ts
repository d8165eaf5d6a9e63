import { Component } from '@/engine/Component';
import { Sprite } from '@/engine/draw/Sprite';
import type { SpriteFrame } from '@/engine/resources/SpriteFrame';

const BEFORE_FIRST = -1;
/** Six sixtieths add up to a hair less than a tenth. */
const ALMOST_ONE = 1 - 1e-9;

/** Plays rows of pictures on its node's sprite. */
export class FrameAnimationPlayer extends Component {
  /** The pictures of all animations, one animation after the other. */
  frames: SpriteFrame[] = [];
  /** For each animation: its name, its number of pictures, and its pictures a second. */
  animations: string[] = [];
  frameCounts: number[] = [];
  playBackSpeeds: number[] = [];
  timeScale = 1;

  private animationIndex = 0;
  private bLoop = true;
  private firstFrame = 0;
  private frameIndex = BEFORE_FIRST;
  private shownFor = Infinity;
  private onEnd: (() => void) | null = null;

  setAnimation(name: string, bLoop: boolean): void {
    this.setAnimationIndex(this.animations.indexOf(name), bLoop);
  }

  setAnimationIndex(index: number, bLoop: boolean, bForce = false): void {
    if (index < 0 || index >= this.animations.length) return;
    if (!bForce && index === this.animationIndex && bLoop === this.bLoop) return;

    this.animationIndex = index;
    this.bLoop = bLoop;
    this.firstFrame = this.frameCounts.slice(0, index).reduce((sum, count) => sum + count, 0);
    this.frameIndex = BEFORE_FIRST;
    this.shownFor = Infinity;
  }

  /** Called on reaching the last picture: every round of a looping animation, otherwise once. */
  setPlayEndCallback(callback: (() => void) | null): void {
    this.onEnd = callback;
  }

  isFirstFrame(): boolean {
    return this.frameIndex === 0;
  }

  isLastFrame(): boolean {
    return this.frameIndex === this.frameCounts[this.animationIndex] - 1;
  }

  override update(dt: number): void {
    this.shownFor += dt * this.timeScale;
    if (!(this.shownFor * this.playBackSpeeds[this.animationIndex] >= ALMOST_ONE)) return;

    this.shownFor = 0;
    if (this.bLoop || !this.isLastFrame()) this.showNextFrame();
    if (!this.isLastFrame()) return;

    const { onEnd } = this;
    if (!this.bLoop) this.onEnd = null;
    onEnd?.();
  }

  private showNextFrame(): void {
    this.frameIndex = (this.frameIndex + 1) % this.frameCounts[this.animationIndex];
    const sprite = this.getComponent(Sprite) ?? this.addComponent(Sprite);
    sprite.spriteFrame = this.frames[this.firstFrame + this.frameIndex];
  }
}
