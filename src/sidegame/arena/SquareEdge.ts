import { Component } from '@/engine/Component';
import type { Node } from '@/engine/Node';
import { tween } from '@/engine/tween/Tween';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';

const SWING_DEGREES = 3;
const SWING_PACE = 2.4;
const HOP_HEIGHT = 10;

/** The life round the square: its lamps swing, and the onlookers hop when somebody falls. */
export class SquareEdge extends Component {
  /** The parents of all lamps and of all onlookers. */
  lamps: Node | null = null;
  onlookers: Node | null = null;

  readonly bCallerValid = true;
  private phase = 0;

  override onLoad(): void {
    MsgHandler.registerListeners(this, { [MESSAGE.GAME_ENEMY_HERO_DEAD]: this.cheer, [MESSAGE.GAME_OVER]: this.cheer });
  }

  override update(dt: number): void {
    this.phase += dt * SWING_PACE;
    let offset = 0;
    for (const lamp of this.lamps?.children ?? []) lamp.angle = SWING_DEGREES * Math.sin(this.phase + offset++);
  }

  private cheer(): void {
    for (const [index, onlooker] of this.onlookers?.children.entries() ?? []) {
      tween(onlooker)
        .delay((index % 3) * 0.04)
        .by(0.14, { y: HOP_HEIGHT }, { easing: 'quadOut' })
        .by(0.14, { y: -HOP_HEIGHT }, { easing: 'quadIn' })
        .repeat(2)
        .start();
    }
  }
}
