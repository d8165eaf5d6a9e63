import { ActorResNode } from '@/battle/actor/ActorResNode';
import type { EffectParam } from '@/battle/actor/effects/EffectParam';
import type { LifeEffect } from '@/battle/actor/effects/LifeEffect';
import { distance } from '@/battle/actor/Point';
import type { BTNode } from '@/battle/actor/tree/BTNode';
import { ATTACK_TYPE, PROP_SHOOT_CATEGORY } from '@/config/Const';
import { prefabResData } from '@/config/maps/ActorResData';
import type { Node } from '@/engine/Node';
import type { AvatarParent } from './avatars/AvatarParent';
import { selector } from './branches';
import type { AttackInfo } from './damage/AttackInfo';
import { FightActor } from './FightActor';

/** The behaviour that an active skill grafts into its fighter's tree, and when it wants to run. */
export interface SkillHook {
  conditionFunc: () => boolean;
  logicNode: BTNode;
}

const HOOK_POINT = 'lvl2';

/** What the hero and his pet share: an avatar that draws them, and skills that take over their behaviour. */
export abstract class AvatarFighter<Avatar extends AvatarParent> extends FightActor {
  bHidingBloodBar = false;
  /** An attack skill is owed or striking. */
  bSkillingAttack = false;
  /** The entry id of the attack skill that holds him. */
  attackingSkillId = '';
  protected avatar: Avatar | null = null;
  private hooks: SkillHook[] = [];
  private readonly hookedMotionAnims: string[] = [];

  get bCanHook(): boolean {
    for (const { logicNode, conditionFunc } of this.hooks) {
      if (logicNode.activated && conditionFunc()) return true;
    }
    return false;
  }

  /** A second subtree of the same name is refused. */
  hook(skillHook: SkillHook): void {
    if (!this.root?.instertChild(HOOK_POINT, skillHook.logicNode)) return;

    skillHook.logicNode.activate(this.database);
    this.hooks.push(skillHook);
  }

  unhook(skillHook: SkillHook): void {
    if (!this.hooks.includes(skillHook)) return;

    this.hooks = this.hooks.filter(hook => hook !== skillHook);
    skillHook.logicNode.clear();
    this.root?.findChild(HOOK_POINT)?.removeChild(skillHook.logicNode);
  }

  hookMotionAnimation(name: string): void {
    this.hookedMotionAnims.push(name);
  }

  unhookMotionAnimation(name: string): void {
    const index = this.hookedMotionAnims.indexOf(name);
    if (index >= 0) this.hookedMotionAnims.splice(index, 1);
  }

  startAttackSkill(entryId: string): void {
    this.attackingSkillId = entryId;
  }

  endAttackSkill(entryId: string): void {
    if (this.attackingSkillId === entryId) this.attackingSkillId = '';
  }

  isInOtherAttackSkill(entryId: string): boolean {
    return this.attackingSkillId !== '' && this.attackingSkillId !== entryId;
  }

  /** Answers the length in battle seconds, or 0 when nothing was started. */
  override setAnimation(name: string, bForce = false, timeScale = 1, bLoop = true, onComplete?: () => void): number {
    return this.avatar?.playAnimation(name, bForce, timeScale, bLoop, onComplete) ?? 0;
  }

  playIdleAnim(): number {
    return this.setAnimation(this.database.getData('tempIdleAnim') || (this.bUnarmed ? 'in_idle' : 'idle'));
  }

  override playMovAnim(): void {
    const usual = this.hookedMotionAnims.at(0) ?? (this.bUnarmed ? 'in_move' : 'move');
    this.setAnimation(this.database.getData('tempMoveAnim') || usual);
  }

  getSocketNode(name: string): Node | undefined {
    return this.avatar?.getSocketNode(name);
  }

  triggerEff(param: EffectParam): LifeEffect | undefined {
    return this.controller.addEffect(param);
  }

  /** Attacks within a named shape: everybody there, or else the nearest in front. */
  attackDetection(shapeName: string, info: AttackInfo): void {
    info.shootCategory = PROP_SHOOT_CATEGORY.MELEE;
    info.attackSource = this;
    const place = info.position ?? this.position;
    this.controller.tryDetectionWithShape(this.TARGET_DETECTION_GROUP, place, this.forward, shapeName, 100, found => {
      const targets = info.attackType === ATTACK_TYPE.GROUP ? [...found] : [this.nearestInFront(found)];
      for (const target of targets) this.attackProcess(target, { ...info, hurtTypes: [...info.hurtTypes] });
    });
  }

  protected get bUnarmed(): boolean {
    return false;
  }

  /** The branch under which skills hook theirs. */
  protected createHookBranch(priority: number): BTNode {
    return selector(HOOK_POINT, priority, () => this.bCanHook, []);
  }

  /** Shows a prefab, which holds no figure, and puts an avatar into it whenever it is installed. */
  protected loadAvatar(prefabUrl: string, createAvatar: (host: Node) => Avatar): void {
    this.actorResData = prefabResData(this.name, prefabUrl);
    const node = new ActorResNode(this, this.parent);
    node.registerInstallEndCallback(() => {
      this.avatar = createAvatar(node);
    });
    node.registerUninstallEndCallback(() => {
      this.avatar?.destroy();
      this.avatar = null;
    });
    this.setResNode(node);
  }

  protected updateAvatar(dt: number): void {
    if (!this.avatar) return;

    this.avatar.pace = this.controller.timeScale;
    this.avatar.tryUpdate(dt);
  }

  protected override showFlash(strength: number): void {
    this.avatar?.setSkeletonColor(strength);
  }

  private nearestInFront(fighters: readonly FightActor[]): FightActor | undefined {
    const inFront = fighters.filter(fighter => (fighter.x - this.x) * this.forward > 0);
    return inFront.sort((a, b) => distance(this, a) - distance(this, b)).at(0) ?? fighters.at(0);
  }
}
