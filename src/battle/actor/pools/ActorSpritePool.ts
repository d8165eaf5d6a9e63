import { Sprite, SpriteType } from '@/engine/draw/Sprite';
import { Node } from '@/engine/Node';
import { CTools } from '@/foundation/CTools';
import { ActorPool, type Delivery } from './ActorPool';

/** From this many sprite nodes on, each queue keeps only a few. */
const MOST_NODES = 4096;
const KEPT_WHEN_FULL = 10;

/** Nodes with a sprite, by sprite type, picture and mask. */
export class ActorSpritePool extends ActorPool {
  static ins = new ActorSpritePool();

  /** The nodes that were made and not yet destroyed. */
  totalAmount = 0;

  /** Hands the node over also when its picture failed to load. */
  get(
    type: SpriteType | undefined,
    path: string,
    width: number,
    height: number,
    maskUrl: string | undefined,
    deliver: Delivery,
  ): void {
    const spriteType = type ?? SpriteType.SIMPLE;
    const key = `${spriteType} ${path} ${maskUrl ?? '_default_'}`;
    const node = this.takeIdle(key) ?? this.create(key);
    const sprite = node.getComponent(Sprite) ?? node.addComponent(Sprite);
    sprite.type = spriteType;
    node.setContentSize(width, height);
    if (sprite.spriteFrame) deliver(node);
    else CTools.loadSpriteFrameKeepSize(sprite, path, () => deliver(node));
  }

  override put(node: Node): void {
    super.put(node);
    this.autoFree();
  }

  protected override discard(node: Node): void {
    super.discard(node);
    this.totalAmount -= 1;
  }

  private create(key: string): Node {
    this.totalAmount += 1;
    return this.lend(key, new Node());
  }

  private autoFree(): void {
    if (this.totalAmount < MOST_NODES) return;

    for (const idle of this.idleLists.values()) {
      for (const node of idle.splice(KEPT_WHEN_FULL)) this.discard(node);
    }
  }
}
