/*
 * Adds a skeleton or an effect to the object's node, and replays a skeleton's animation through a
 * stored closure whenever the object comes on the stage.
 */
import { resources } from '@/engine/resources/resources';
import { Effect } from '@/engine/skeleton/Effect';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { SkeletonData } from '@/engine/skeleton/SkeletonData';
import type { AnimationData } from '../packageData';
import { UiObject } from './UiObject';

/** A figure or an effect that a layout shows as decoration. It starts anew each time it appears. */
export class UiAnimation extends UiObject {
  skeleton: Skeleton | undefined;
  #restart: (() => void) | undefined;

  override setup_beforeAdd(data: AnimationData): void {
    this.touchable = false;
    const effect = data.kind === 'effect' ? this.node.addComponent(Effect) : undefined;
    const skeleton = effect ?? this.node.addComponent(Skeleton);
    skeleton.skeletonData = resources.get(data.url, SkeletonData);
    if (data.skin) skeleton.setSkin(data.skin);
    const outfit = data.outfit && resources.get(data.outfit, SkeletonData);
    if (outfit) skeleton.wear(outfit);
    // Kept before the shared setup, which may set `grayed` and so call `handleGrayedChanged`.
    this.skeleton = skeleton;
    if (effect) effect.effect = data.animation;
    else this.#restart = () => skeleton.setAnimation(data.animation, !data.once);
    // Calls `handleStageChanged` at once when the node is already on the stage, so `#restart` must
    // be set by now. For an effect it stays undefined, and nothing is replayed here.
    this.watchStage();
    super.setup_beforeAdd(data);
  }

  protected override handleStageChanged(isOnStage: boolean): void {
    super.handleStageChanged(isOnStage);
    if (isOnStage) this.#restart?.();
  }

  protected override handleGrayedChanged(): void {
    if (this.skeleton) this.skeleton.grayed = this.grayed;
  }
}
