/*
 * Ties a pooled widget to one fighter and keeps it current. A caller hands over the fighter
 * through fillData, then runs tryUpdate to settle visibility and content, and follow to place the
 * bar through the camera. Follow trusts the visibility that tryUpdate left, so tryUpdate has to
 * come first in a frame. Subclasses fill in the hooks for binding, showing, refreshing and
 * stepping aside.
 */
import type { FightActor } from '@/battle/fight/FightActor';
import { ACTOR_CATEGORY, Const } from '@/config/Const';
import type { Camera } from '@/engine/Camera';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { placeOver } from './placeOver';

/** A bar that stands over a fighter's head. */
export abstract class ActorBar<Owner extends FightActor> extends CustomComponentBase {
  actor: Owner | null = null;
  offset: Point = new Vec2();

  @requireResourceLoaded
  fillData(actor: Owner, offset: Point): void {
    this.actor = actor;
    this.offset = offset;
    this.bind(actor);
  }

  tryUpdate(dt: number): void {
    const { actor } = this;
    // A fighter without a resNode leaves the bar as it was; isInUse then answers false, which is
    // the caller's cue to take the bar back.
    if (!actor?.resNode) return;
    this.visible = this.isShownFor(actor);
    if (!this.visible) return;
    this.refresh(actor, dt);
    // The player looks for his own first.
    this.sortingOrder = actor.category === ACTOR_CATEGORY.ROLE ? Const.MAX_ZINDEX : actor.zIndex;
  }

  follow(camera: Camera): void {
    const { actor, offset } = this;
    if (actor && this.visible)
      placeOver(this, actor, camera, offset.x + this.sidestep(actor), actor.bloodHeight + offset.y);
  }

  /** Whether the fighter still needs the bar. */
  isInUse(): boolean {
    return Boolean(this.actor?.resNode);
  }

  /** How far it leaves its fighter's middle. */
  protected sidestep(_actor: Owner): number {
    return 0;
  }

  protected bind(_actor: Owner): void {}

  protected isShownFor(actor: Owner): boolean {
    return actor.active;
  }

  protected abstract refresh(actor: Owner, dt: number): void;
}
