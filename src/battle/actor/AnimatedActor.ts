import { Color } from '@/engine/math/Color';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { CTools } from '@/foundation/CTools';
import type { ActorResNode } from './ActorResNode';
import { ActorTransform } from './ActorTransform';
import type { Battle } from './Battle';

type Callback = (() => void) | null;
type AnimationRequest = Parameters<AnimatedActor['setAnimation']>;

/** The side of an actor that plays a skeleton, which comes and goes with the borrowed content. */
export abstract class AnimatedActor extends ActorTransform {
  /** Set by whoever creates the actor, before `init`. */
  declare controller: Battle;
  /** The actor's own speed of time. */
  timeScale = 1;
  skeleton: Skeleton | null = null;

  protected parentTimeScale = 1;
  /** What the skeleton played when it was last given back. */
  private lastAnimation: string | null = null;
  private lastAnimationLoop = true;
  private speedFactor = 1;
  /** The last request that was made while there was no skeleton. */
  private pendingRequest: AnimationRequest | null = null;
  private completedCallback: Callback = null;
  private completedCallbackDuration = 0;

  get rTimeScale(): number {
    return this.timeScale * this.parentTimeScale;
  }

  /** Binds the first skeleton at or below `path` whenever the node's content arrives, and drops it when that goes. */
  setSkeletonUrl(
    node: ActorResNode,
    path: string,
    onInstalled?: Callback,
    onUninstalled?: Callback,
    bMix = false,
    bOuterGlow = true,
  ): void {
    node.registerInstallEndCallback(() => {
      const { pendingRequest } = this;
      this.skeleton = node.getChildByPath(path)?.getComponentInChildren(Skeleton) ?? null;
      onInstalled?.();
      // One who was struck down before his pictures came must still fall.
      this.pendingRequest = pendingRequest;
      if (this.skeleton) this.prepareSkeleton(this.skeleton, bMix, bOuterGlow);
    });
    node.registerUninstallEndCallback(() => {
      onUninstalled?.();
      if (!this.skeleton) return;

      this.lastAnimation = this.skeleton.animation;
      this.lastAnimationLoop = this.skeleton.loop;
      this.skeleton = null;
    });
  }

  /**
   * Starts an animation and answers how long it will play, in real seconds: the battle speed shortens that.
   * Answers 0 when it plays already, or has to wait for the skeleton.
   */
  setAnimation(name: string, bForce = false, speed = 1, bLoop = true, onCompleted: Callback = null): number {
    const { skeleton } = this;
    this.speedFactor = speed * this.controller.timeScale;
    this.pendingRequest = skeleton ? null : [name, bForce, speed, bLoop, onCompleted];
    if (!skeleton) return 0;
    if (!bForce && skeleton.animation === name && skeleton.loop === bLoop) {
      onCompleted?.();
      return 0;
    }

    skeleton.timeScale = this.speedFactor * this.rTimeScale;
    skeleton.setAnimation(name, bLoop);
    this.completedCallback = onCompleted;
    if (this.speedFactor <= 0) return 0;

    this.completedCallbackDuration = skeleton.durationOf(name) / this.speedFactor;
    return this.completedCallbackDuration;
  }

  updateAnimationState(dt: number): void {
    if (this.skeleton) this.skeleton.timeScale = this.speedFactor * this.rTimeScale;
    this.countDownToCompletion(dt);
    if (this.pendingRequest && this.skeleton) this.setAnimation(...this.pendingRequest);
  }

  getSpineCurrent(): Skeleton['current'] {
    return this.skeleton?.current ?? null;
  }

  private prepareSkeleton(skeleton: Skeleton, bMix: boolean, bOuterGlow: boolean): void {
    if (this.lastAnimation) skeleton.setAnimation(this.lastAnimation, this.lastAnimationLoop);
    // Its last borrower may have gone in the middle of a hit flash.
    if (bOuterGlow) skeleton.overlay = Color.BLACK;
    if (bMix) CTools.setSkeletonMix(skeleton);
  }

  private countDownToCompletion(dt: number): void {
    const onCompleted = this.completedCallback;
    if (!onCompleted) return;

    this.completedCallbackDuration -= dt / this.controller.timeScale;
    if (this.completedCallbackDuration > 0) return;

    this.completedCallback = null;
    onCompleted();
  }
}
