/*
 * Redraws debugging rings around the hero and the visible monsters, as the two switches in
 * battleDebug allow. One Graphics on the battle's root serves all rings and is created only when a
 * switch is first found on.
 */
import type { FightActor } from '@/battle/fight/FightActor';
import { Const } from '@/config/Const';
import { Graphics } from '@/engine/draw/Graphics';
import { Color } from '@/engine/math/Color';
import { Node } from '@/engine/Node';
import { battleDebug } from '../battleDebug';
import type { BattleField } from './BattleField';

/** For debugging: rings that show how far fighters strike and see. */
export class RangeDrawing {
  private graphics: Graphics | undefined;

  constructor(private readonly field: BattleField) {}

  drawRange(): void {
    const { bCanDrawRoleRange, bCanDrawMonsterRange } = battleDebug;
    // Clears before the switches are checked, so that the old rings vanish when both are turned
    // off.
    this.graphics?.clear();
    if (!bCanDrawRoleRange && !bCanDrawMonsterRange) return;

    this.graphics ??= this.createGraphics();
    for (const fighter of this.field.getAllShowFightActors()) {
      // The hero follows his own switch, and everyone else in the list follows the monsters'
      // switch.
      if (fighter === this.field.role ? bCanDrawRoleRange : bCanDrawMonsterRange) drawRings(this.graphics, fighter);
    }
  }

  private createGraphics(): Graphics {
    const node = new Node('ranges');
    node.parent = this.field.root;
    node.zIndex = Const.MAX_ZINDEX;
    return node.addComponent(Graphics);
  }
}

function drawRings(graphics: Graphics, fighter: FightActor): void {
  const rings = [
    { radius: fighter.RANGE, lineWidth: 10, color: Color.RED },
    { radius: fighter.SEARCH_RANGE, lineWidth: 5, color: Color.GREEN },
    { radius: 2, lineWidth: 5, color: Color.BLUE },
  ];
  // Each ring is stroked on its own, because width and colour are set anew for each one.
  for (const { radius, lineWidth, color } of rings) {
    graphics.lineWidth = lineWidth;
    graphics.strokeColor = color;
    graphics.circle(fighter.x, fighter.y, radius);
    graphics.stroke();
  }
}
