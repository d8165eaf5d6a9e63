/*
 * Hangs a text bubble over a fighter and eases its opacity at every update. The label comes from
 * the prefab's node at binding and is null without one, so whoever sets the text must check for
 * that.
 */
import type { Node } from '@/engine/Node';
import { Label } from '@/engine/text/Label';
import { type Fighter, OverheadActor } from '../overlays/OverheadActor';
import type { Point } from '../Point';

/** A text bubble over a fighter. */
export class BubbleActor extends OverheadActor<Fighter> {
  label: Label | null = null;
  protected readonly prefab = 'game/Bubble';

  constructor(actor: Fighter, offset: Point, parent: Node) {
    super('BubbleActor', actor, offset, parent);
  }

  override update(dt: number): void {
    this.easeOpacity();
    super.update(dt);
  }

  protected override bindParts(node: Node | null): void {
    this.label = node?.findDescendant('label')?.getComponent(Label) ?? null;
    this.opacityScale = 0;
  }
}
