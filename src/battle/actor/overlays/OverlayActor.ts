import { ACTOR_CATEGORY, ACTOR_TYPE } from '@/config/Const';
import { prefabResData } from '@/config/maps/ActorResData';
import type { Node } from '@/engine/Node';
import { Actor } from '../Actor';
import { ActorResNode } from '../ActorResNode';

/** Shows a prefab that belongs to another actor, and goes when that one goes. */
export abstract class OverlayActor<Owner extends Actor> extends Actor {
  protected abstract readonly prefab: string;

  constructor(
    name: string,
    readonly actor: Owner,
    parent: Node,
  ) {
    super(name, ACTOR_CATEGORY.NONE, '0', parent);
    this.controller = actor.controller;
  }

  loadBaseData(): void {
    this.type = ACTOR_TYPE.DYNAMIC;
  }

  createAITree(): void {}

  loadRes(): void {
    this.actorResData = prefabResData(this.name, this.prefab);
    const node = new ActorResNode(this, this.parent);
    node.registerInstallEndCallback(() => this.bindParts(node));
    node.registerUninstallEndCallback(() => this.bindParts(null));
    this.setResNode(node);
  }

  override update(_dt: number): void {
    if (!this.actor.bCallerValid) this.destory();
  }

  /** Finds the named children of content that has arrived, or forgets them when it has gone. */
  protected bindParts(_node: Node | null): void {}
}
