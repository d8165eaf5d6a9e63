import { EffSpine } from '@/battle/actor/effects/EffSpine';
import type { PerformStage } from '@/battle/actor/perform/PerformStage';
import { LIFE_EFFECT_MODE } from '@/config/Const';
import { tween } from '@/engine/tween/Tween';
import { ENDLESS, onSocket, playEffect } from '../effects';
import type { FightActor } from '../FightActor';
import type { Role } from '../roles/Role';

/** Five swords land side by side, with this one in the middle. */
const CENTRE_SLOT = 2;
const SLOT_GAP = 40;
const ARC_HEIGHT = 200;
const FLIGHT_SECONDS = 0.3;

/** A sword that hovers at the hero's hand until it is sent at an enemy. No skill summons it yet. */
export class FlySword extends EffSpine {
  constructor(
    owner: Role,
    private readonly stage: Pick<PerformStage, 'ditheringInfo'>,
  ) {
    super('FlySword', 'FlySword', owner.parent);
    this.setParam(onSocket(owner, 'youshou', 'game/effect/FlySword', ENDLESS));
  }

  override init(): void {
    super.init();
    this.playAnim('chuxian', false, 1, () => this.playAnim('xunhuan', true));
  }

  /** Flies in an arc to one of the five slots around the target. */
  strike(target: FightActor, slot: number): void {
    const startPos = { x: this.x, y: this.y };
    const endPos = { x: target.x + (slot - CENTRE_SLOT) * SLOT_GAP, y: target.y };
    const midPos = { x: (startPos.x + endPos.x) / 2, y: Math.max(startPos.y, endPos.y) + ARC_HEIGHT };
    const pos = { ...startPos };
    this.setParam({ prefab: this.param.prefab, mode: LIFE_EFFECT_MODE.FIX_POS, pos });
    tween(pos)
      .bezierTo(FLIGHT_SECONDS / this.controller.timeScale, { startPos, midPos, endPos })
      .call(() => this.land(target, slot))
      .start();
  }

  private land(target: FightActor, slot: number): void {
    if (!this.bCallerValid) return;

    this.playAnim('xiaosn', false, 1, () => this.destory());
    if (slot !== CENTRE_SLOT) return;

    playEffect(target, 'game/effect/FlySwordBoom', 'shouji');
    this.stage.ditheringInfo = { interval: 0.03, rangeX: 6, rangeY: 6, count: 4 };
  }
}
