import { Color } from '@/engine/math/Color';
import { Node } from '@/engine/Node';
import { instantiate } from '@/engine/prefab/instantiate';
import { Prefab } from '@/engine/resources/assets';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { CTools } from '@/foundation/CTools';

type AnimationRequest = Parameters<AvatarParent['playAnimation']>;

/** A figure whose prefab arrives later. What is asked of it before then waits, in the order it was asked. */
export abstract class AvatarParent extends Node {
  /** The prefab's instance. */
  node: Node | null = null;
  skeleton: Skeleton | null = null;
  /** The battle's speed. Lengths and countdowns are battle seconds, so it may change in mid-animation. */
  pace = 1;
  private waitingCallbacks: (() => void)[] = [];
  private waitingAnimation: AnimationRequest | undefined;
  private _cachedTimeScale = 1;
  private completedCallback: (() => void) | undefined;
  private completedCallbackDuration = 0;

  isResourceLoaded(): boolean {
    return this.skeleton !== null;
  }

  waitResourceLoaded(call: () => void): void {
    if (this.isResourceLoaded()) call();
    else this.waitingCallbacks.push(call);
  }

  getSkeleton(use: (skeleton: Skeleton) => void): void {
    this.waitResourceLoaded(() => this.skeleton && use(this.skeleton));
  }

  /** Lights the figure up, from 0 for not at all to 1. */
  setSkeletonColor(strength: number): void {
    const { r, g, b } = this.flashColor;
    this.getSkeleton(skeleton => {
      skeleton.overlay = new Color(r * strength, g * strength, b * strength);
    });
  }

  /** The skeleton's own node stands in for a socket that it lacks. */
  getSocketNode(name: string): Node | undefined {
    for (const { target } of this.skeleton?.sockets ?? []) {
      if (target.name === name) return target;
    }
    return this.skeleton?.node;
  }

  /** Answers the seconds that one run takes, or 0 when nothing was started. */
  playAnimation(name: string, bForce = false, timeScale = 1, bLoop = true, onComplete?: () => void): number {
    const { skeleton } = this;
    if (!skeleton) {
      this.waitingAnimation = [name, bForce, timeScale, bLoop, onComplete];
      return 0;
    }
    this.waitingAnimation = undefined;
    this._cachedTimeScale = timeScale;
    if (!bForce && skeleton.animation === name && skeleton.loop === bLoop) {
      onComplete?.();
      return 0;
    }
    skeleton.timeScale = timeScale * this.pace;
    skeleton.setAnimation(name, bLoop);
    this.completedCallback = timeScale > 0 ? onComplete : undefined;
    this.completedCallbackDuration = timeScale > 0 ? skeleton.durationOf(name) / timeScale : 0;
    return this.completedCallbackDuration;
  }

  tryUpdate(dt: number): void {
    if (!this.skeleton) return;

    this.skeleton.timeScale = this._cachedTimeScale * this.pace;
    this.completedCallbackDuration -= dt;
    const completed = this.completedCallback;
    if (completed && this.completedCallbackDuration <= 0) {
      this.completedCallback = undefined;
      completed();
    }
    if (this.waitingAnimation) this.playAnimation(...this.waitingAnimation);
  }

  protected abstract get flashColor(): Color;

  /** The prefab's child "default" carries the skeleton. */
  protected loadFigure(url: string, onFailure?: () => void): void {
    CTools.loadRes(url, Prefab, (_error, prefab) => {
      if (!this.isValid) return;
      if (!prefab) {
        onFailure?.();
        return;
      }

      this.node = instantiate(prefab);
      this.addChild(this.node);
      this.skeleton = this.node.getChildByName('default')?.getComponent(Skeleton) ?? null;
      // What hangs on its sockets is in place from the first picture on.
      this.skeleton?.lateUpdate();
      for (const call of this.waitingCallbacks.splice(0)) this.waitResourceLoaded(call);
    });
  }
}
