/*
 * Destroys its actor through the inherited callback, then ends.
 */
import type { Actor } from '../../Actor';
import { CallbackAction } from '../CallbackAction';

export class DestorySelfAction extends CallbackAction {
  constructor(actor: Actor) {
    super(() => actor.destory());
  }
}
