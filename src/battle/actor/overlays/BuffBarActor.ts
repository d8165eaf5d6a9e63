import { ACTOR_CATEGORY } from '@/config/Const';
import type { Node } from '@/engine/Node';
import type { Point } from '../Point';
import { type Fighter, OverheadActor } from './OverheadActor';

type Buffed = Fighter & { readonly buffSystem: { getBuffAmountByName(name: string): number } };

/** The icons of a large fighter start beside its bar; those of any other are centred. */
const BESIDE_THE_BAR = 65;

/** The icons of a fighter's buffs. Only broken armour has one. */
export class BuffBarActor extends OverheadActor<Buffed> {
  protected readonly prefab = 'game/BuffBar';
  private buffItem: Node | null = null;

  constructor(actor: Buffed, offset: Point, parent: Node) {
    super('BuffBarActor', actor, offset, parent);
  }

  override update(dt: number): void {
    const { actor, buffItem } = this;
    if (buffItem) buffItem.active = !actor.bDead && actor.buffSystem.getBuffAmountByName('BuffVulnerableAmplify') > 0;
    super.update(dt);
  }

  protected override bindParts(node: Node | null): void {
    this.buffItem = node?.findDescendant('buffItem') ?? null;
    if (!this.buffItem) return;

    const isLarge = this.actor.category === ACTOR_CATEGORY.BOSS || this.actor.category === ACTOR_CATEGORY.ELITE;
    this.buffItem.active = false;
    this.buffItem.anchorX = isLarge ? 0 : 0.5;
    this.buffItem.x = isLarge ? BESIDE_THE_BAR : 0;
  }
}
