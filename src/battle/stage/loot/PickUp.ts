import type { Point } from '@/battle/actor/Point';
import { db } from '@/config/db';
import { Sprite } from '@/engine/draw/Sprite';
import type { Node } from '@/engine/Node';
import { type Tween, tween } from '@/engine/tween/Tween';
import { CTools } from '@/foundation/CTools';
import { log } from '@/foundation/log';
import { Tools } from '@/foundation/Tools';
import { Fixture } from '../fixtures/Fixture';

/** How far from its source a piece may land. */
export const SCATTER = 100;
const SPOTS_A_SIDE = 11;
const LEAP_SECONDS = 0.3;
const LEAP_HEIGHT = 100;

/** Something that leaps out of a monster or a chest. It only shows loot; the bag is filled elsewhere. */
export abstract class PickUp extends Fixture {
  protected part(name: string): Node | null {
    return this.resNode?.renderNode?.getChildByName(name) ?? null;
  }

  protected showPart(name: string, bShown: boolean): void {
    const part = this.part(name);
    if (part) part.active = bShown;
  }

  protected showIcon(itemId: string): void {
    const sprite = this.part('icon')?.getComponent(Sprite);
    const item = db.get_from_item_db(itemId);
    if (!sprite || !item) return;

    // The content is borrowed, and still shows its last item.
    sprite.spriteFrame = null;
    CTools.loadSpriteFrameKeepSize(sprite, item.icon);
  }

  /** A tween, not yet started, of its leap to the ground. */
  protected leapTo(endPos: Point, delay = 0): Tween<PickUp> {
    const { x, y } = this;
    const midPos = { x: (x + endPos.x) / 2, y: y + LEAP_HEIGHT };
    return tween<PickUp>(this).delay(delay).bezierTo(LEAP_SECONDS, { startPos: { x, y }, midPos, endPos });
  }

  /** A random spot of walkable ground, at least `leftmost` to the right of where it is. */
  protected findDropPos(leftmost: number): Point {
    const rows = shuffledSteps(this.y - SCATTER, this.y + SCATTER);
    for (const x of shuffledSteps(this.x + leftmost, this.x + SCATTER)) {
      const y = rows.find(row => this.controller.findPolygon({ x, y: row })?.bObstacle === false);
      if (y !== undefined) return { x, y };
    }
    log.error('没有找到路点！');
    return { x: this.x + Tools.random(leftmost, SCATTER), y: this.y + Tools.random(-SCATTER, SCATTER) };
  }
}

function shuffledSteps(from: number, to: number): number[] {
  const steps = Array.from({ length: SPOTS_A_SIDE }, (_, index) => from + ((to - from) * index) / (SPOTS_A_SIDE - 1));
  Tools.shuffle(steps);
  return steps;
}
