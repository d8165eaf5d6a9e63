/*
 * Lets a behaviour tree destroy an actor, through a callback run as an action.
 */
import type { Actor } from '@/battle/actor/Actor';
import { CallbackAction } from '@/battle/actor/actions/CallbackAction';

export class DestorySelfAction extends CallbackAction {
  constructor(actor: Actor) {
    super(() => actor.destory());
  }
}
