/*
 * Plays out one piece of loot from its source to the hero; the battle's list of winnings is not
 * touched here. boom runs the first part as a single tween: leap, landing, rest, take-off. Two
 * flags then split the work: bInBoom chooses between the leaping look and the icon with its
 * amount, and bCanFly hands the movement over to update, which homes in on the hero and ends the
 * piece.
 */
import type { Actor } from '@/battle/actor/Actor';
import type { ActorResNode } from '@/battle/actor/ActorResNode';
import type { Point } from '@/battle/actor/Point';
import { ACTOR_CATEGORY, Const, LIFE_EFFECT_MODE } from '@/config/Const';
import { db } from '@/config/db';
import type { ItemAmount } from '@/config/ItemData';
import { prefabResData } from '@/config/maps/ActorResData';
import { lerp } from '@/engine/math/scalar';
import type { Node } from '@/engine/Node';
import { Label } from '@/engine/text/Label';
import { mgrSound } from '@/foundation/mgrSound';
import { PickUp, SCATTER } from './PickUp';

const GLOW_SCALE = 0.8;
/** The share of its way to the hero that it flies in each frame. */
const HOMING = 0.2;
const ABOVE_FEET = 20;
const CAUGHT_WITHIN = 30;

/** A piece of loot: it leaps out, lies glowing in the colour of its quality, and flies into the hero. */
export class DropItem extends PickUp {
  bInBoom = false;
  bCanFly = false;
  private effLight: Actor | null = null;

  constructor(
    readonly actor: Actor,
    parent: Node,
    readonly params: ItemAmount,
  ) {
    super(actor.name, ACTOR_CATEGORY.NONE, '0', parent);
    this.actorResData = prefabResData(this.name, 'game/effect/DropItem');
    this.position = actor.position;
  }

  /** Without a target it finds a free spot by itself. `wait` is how long it lies there. */
  boom(target?: Point, delay = 0, wait = 1): void {
    this.bInBoom = true;
    this.showPhase();
    // The delay runs before the leap, the wait after the landing. By default a piece leaps at once
    // and lies for 1 second. The negative bound lets the free spot be on either side of the
    // source.
    this.leapTo(target ?? this.findDropPos(-SCATTER), delay)
      .call(() => this.land())
      .delay(wait)
      .call(() => this.takeOff())
      .start();
  }

  override update(): void {
    const { role } = this.controller;
    if (!this.bCanFly || !role) return;

    const goalY = role.y + ABOVE_FEET;
    // Each frame leaves 80% of the gap, so the piece slows down as it nears: with a hero who
    // stands still, 300 units shrink to about 26 in 11 frames, which counts as caught.
    this.setPosition(lerp(this.x, role.x, HOMING), lerp(this.y, goalY, HOMING));
    if (Math.hypot(role.x - this.x, goalY - this.y) < CAUGHT_WITHIN) this.destory();
  }

  override tryUpdateZIndex(): void {
    super.tryUpdateZIndex();
    // Who has dropped it doesn't lie on it.
    this.zIndex = this.bInBoom ? Const.MAX_ZINDEX : Math.max(this.zIndex, this.actor.zIndex + 1);
  }

  override destory(): void {
    this.bCanFly = false;
    // A piece that ends while lying takes its glow along. After takeOff the field is already null.
    this.effLight?.destory();
    super.destory();
  }

  protected override bindContent(node: ActorResNode): void {
    node.registerInstallEndCallback(() => {
      const { itemId, amount } = this.params;
      const label = this.part('amount')?.getComponent(Label);
      if (label) label.string = amount > 1 ? `x${amount}` : '';
      this.showIcon(itemId);
      // Calls of showPhase before the content was there found no parts to switch, so the current
      // phase is applied again.
      this.showPhase();
    });
  }

  private showPhase(): void {
    this.showPart('trial', this.bInBoom);
    this.showPart('icon', !this.bInBoom);
    this.showPart('amount', !this.bInBoom);
  }

  private land(): void {
    this.bInBoom = false;
    this.showPhase();
    const item = db.get_from_item_db(this.params.itemId);
    const prefab = item && db.get_from_equipment_quality_db(item.quality)?.dropEffUrl;
    if (!prefab) return;

    mgrSound.playSound(`drop_${item.quality}`);
    const mode = LIFE_EFFECT_MODE.FOLLOW_ACTOR_BACK;
    this.effLight = this.controller.addEffect({ prefab, mode, life: -1, category: 'ROLE', followActor: this });
    this.effLight.setScale(GLOW_SCALE, GLOW_SCALE);
  }

  private takeOff(): void {
    this.bCanFly = true;
    this.category = ACTOR_CATEGORY.EFFECT;
    this.effLight?.destory();
    this.effLight = null;
  }
}
