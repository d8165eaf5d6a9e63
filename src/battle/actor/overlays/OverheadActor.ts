import type { Node } from '@/engine/Node';
import type { Actor } from '../Actor';
import type { Point } from '../Point';
import { OverlayActor } from './OverlayActor';

/** What an overlay reads of any fighter. */
export interface Fighter extends Actor {
  readonly bDead: boolean;
  readonly bShowBloodBar: boolean;
  readonly bloodHeight: number;
}

const EASING = 0.1;

/** An overlay that floats over a fighter's head. */
export abstract class OverheadActor<Owner extends Fighter> extends OverlayActor<Owner> {
  constructor(
    kind: string,
    actor: Owner,
    private readonly offset: Point,
    parent: Node,
  ) {
    super(actor.name + kind, actor, parent);
  }

  override loadBaseData(): void {
    super.loadBaseData();
    this.follow();
  }

  override update(dt: number): void {
    this.follow();
    super.update(dt);
  }

  override tryUpdateZIndex(): void {
    this.zIndex = this.actor.zIndex + 2;
  }

  /** One step towards being seen, or towards vanishing while the fighter shows no bar. */
  protected easeOpacity(): void {
    const goal = this.actor.bShowBloodBar && !this.actor.bDead ? 1 : 0;
    this.opacityScale += (goal - this.opacityScale) * EASING;
  }

  private follow(): void {
    const { actor, offset } = this;
    this.setPosition(actor.x + offset.x, actor.y + actor.bloodHeight + offset.y);
    this.opacity = actor.opacity;
  }
}
