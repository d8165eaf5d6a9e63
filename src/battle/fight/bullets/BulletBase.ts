import { ActorResNode } from '@/battle/actor/ActorResNode';
import { MoveWithDirection } from '@/battle/actor/actions/MoveWithDirection';
import { ACTOR_CATEGORY, HURT_TYPE, PROP_SHOOT_CATEGORY, SOUND_ID } from '@/config/Const';
import { prefabResData } from '@/config/maps/ActorResData';
import { toDegrees } from '@/engine/math/scalar';
import { mgrSound } from '@/foundation/mgrSound';
import { always, sequence } from '../branches';
import { type AttackInfo, attackBy, type Hurt } from '../damage/AttackInfo';
import { FightActor } from '../FightActor';
import type { FightersFound } from '../FightBattle';
import type { SkillBase } from '../skills/SkillBase';

/** Shots are aimed this far above a fighter's feet. */
const AIM_HEIGHT = 50;
/** Beyond the map's edge by this much, a shot can no longer be seen or hit anybody. */
const LOST_BEYOND = 600;

/** A shot that flies straight on and hurts the first fighter it touches, in the name of whoever fired it. */
export abstract class BulletBase extends FightActor {
  /** Set by the battle, before `init`. */
  declare attackSource: FightActor;
  skillSource: SkillBase | null = null;
  /** The effect that shows where it hits. */
  hitPrefab: string | null = null;

  private readonly onTouching: FightersFound = fighters => fighters.length > 0 && this.touch(fighters[0]);

  flyAt(target: FightActor): void {
    const heading = Math.atan2(target.y + AIM_HEIGHT - this.y, target.x - this.x);
    this.dir = { x: Math.cos(heading), y: Math.sin(heading) };
    this.angle = toDegrees(heading);
  }

  override loadBaseData(): void {
    super.loadBaseData();
    this.category = ACTOR_CATEGORY.BULLET;
  }

  createAITree(): void {
    this.root = sequence('root', 0, always, [new MoveWithDirection(this)]);
  }

  loadRes(): void {
    this.actorResData = prefabResData(this.name, this.PREFAB_URL);
    const node = new ActorResNode(this, this.parent);
    this.setSkeletonUrl(node, node.name, () => this.keepPace(), null, false, false);
    this.setResNode(node);
  }

  /** In sight it waits for its picture. Out of sight it flies on, but touches nobody. */
  override update(dt: number): void {
    const { collider } = this;
    if (!collider && this.active) return;

    super.update(dt);
    if (this.bLost) this.destory();
    else if (collider) this.controller.tryDetection(this.TARGET_DETECTION_GROUP, collider, this.onTouching);
  }

  override updateAnimationState(): void {
    this.keepPace();
  }

  override attackProcess(target: FightActor | undefined, info: AttackInfo): void {
    info.skillSource = this.skillSource;
    super.attackProcess(target, info);
  }

  override getAttack(target: FightActor, info: AttackInfo): number {
    info.hurtTypes = [HURT_TYPE.NORML];
    return super.getAttack(target, info);
  }

  /** Thorns hurt the shooter. */
  override getHit(attacker: FightActor, hurt: Hurt): void {
    this.attackSource.getHit(attacker, hurt);
  }

  protected touch(fighter: FightActor): void {
    this.attackProcess(fighter, attackBy(this.attackSource, { shootCategory: PROP_SHOOT_CATEGORY.RANGE }));
    mgrSound.playSound(SOUND_ID.hit);
    this.destory();
  }

  private get bLost(): boolean {
    const { xMin, xMax, yMin, yMax } = this.controller.mapRect;
    return Math.max(xMin - this.x, this.x - xMax, yMin - this.y, this.y - yMax) > LOST_BEYOND;
  }

  /** Its trail runs at the battle's speed. */
  private keepPace(): void {
    if (this.skeleton) this.skeleton.timeScale = this.controller.timeScale * this.rTimeScale;
  }
}
