/*
 * Builds the actors that a stage map lists, choosing the class by the category of each record.
 * Classes are registered first; createActor() then copies place, scale, anchor, size and drawing
 * order from the record and runs init() last. Loading resources and entering the map are left to
 * the caller.
 */
import type { Actor } from '@/battle/actor/Actor';
import { ACTOR_CATEGORY, ACTOR_CATEGORY_LAYER, GAME_LAYER } from '@/config/Const';
import type { MapActorRecord } from '@/config/maps/StageMapJson';
import type { Node } from '@/engine/Node';
import type { GameController } from '../GameController';

export type ActorClass<Made extends Actor = Actor> = new (
  name: string,
  category: ACTOR_CATEGORY,
  id: string,
  parent: Node,
  uuid?: number,
) => Made;

/**
 * Looks only at own keys, so a text like 'toString' is refused. The narrowing is right only while
 * each category's key and value are the same text.
 */
const isCategory = (text: string): text is ACTOR_CATEGORY => Object.hasOwn(ACTOR_CATEGORY, text);

/** Turns the records of a stage map file into actors. */
export class MapActorFactory {
  static readonly registedActorClass = new Map<ACTOR_CATEGORY, ActorClass>();

  static registerActorClass(category: ACTOR_CATEGORY, actorClass: ActorClass): void {
    this.registedActorClass.set(category, actorClass);
  }

  /** An initialised actor that has loaded nothing yet; none for a category without a class. */
  static createActor(record: MapActorRecord, root: Node, controller: GameController): Actor | undefined {
    const { category, actorResData } = record;
    if (!isCategory(category)) return undefined;
    const actorClass = this.registedActorClass.get(category);
    if (!actorClass) return undefined;

    const actor = new actorClass(actorResData.name, category, record.id, root);
    actor.controller = controller;
    actor.layer = GAME_LAYER.MAIN_GAME;
    actor.actorResData = actorResData;
    actor.position = record;
    actor.setScale(record.scaleX, record.scaleY);
    actor.setAnchorPoint(record.anchorX, record.anchorY);
    actor.setContentSize(record.width, record.height);
    // A missing layer or record value counts as 0. With a layer of 100, a record value of 5 and a
    // scale of 10, the result is 1050.
    actor.zIndex = ((ACTOR_CATEGORY_LAYER[category] ?? 0) + (record.zIndex ?? 0)) * actor.zIndexScale;
    actor.init();
    return actor;
  }
}
