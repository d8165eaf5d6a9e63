import { ACTOR_CATEGORY } from '@/config/Const';
import type { Node } from '@/engine/Node';
import type { Actor } from '../Actor';
import { OverlayActor } from './OverlayActor';

/** The shadow on the ground under something that flies. It stays where it is put. */
export class FlyShadow extends OverlayActor<Actor> {
  protected readonly prefab = 'game/flyShadow';

  constructor(
    actor: Actor,
    parent: Node,
    readonly params?: object,
  ) {
    super(actor.name, actor, parent);
    this.category = ACTOR_CATEGORY.EFFECT_BACK;
  }
}
