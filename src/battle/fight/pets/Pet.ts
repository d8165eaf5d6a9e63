import type { Point } from '@/battle/actor/Point';
import { Const } from '@/config/Const';
import { db } from '@/config/db';
import type { PetData } from '@/config/ItemData';
import { ENTRY_ID } from '@/config/ids/rows';
import type { PetRow } from '@/config/tables/pets';
import type { Node } from '@/engine/Node';
import { AvatarFighter } from '../AvatarFighter';
import { PetAvatar } from '../avatars/PetAvatar';
import { always, everyTick, selector, sequence } from '../branches';
import type { AttackInfo } from '../damage/AttackInfo';
import type { FightActor } from '../FightActor';
import { glide } from '../glide';
import type { Role } from '../roles/Role';

const BEHIND_HERO = 100;
const ABOVE_HERO = 80;
/** The kinds of learnt skill that act once, when the battle starts. */
const OPENING_SKILL_TYPES: readonly number[] = [4, 5, 11];

/** The pet that follows the hero. It cannot be hurt, hits in his name, and fires its skill when its gauge is full. */
export class Pet extends AvatarFighter<PetAvatar> {
  /** Both are set by the battle, before `init`. */
  declare role: Role;
  declare petData: PetData;
  petConfig: PetRow | undefined;
  /** Drawn above everything. */
  bShowTop = false;
  /** Where a skill wants it, and facing which way; null and 0 leave that to the hero. */
  tempTargetPos: Point | null = null;
  tempForward = 0;

  private finalSkillPowerNeedPower = 100;
  private finalSkillPower = 0;
  private _bSkilling = false;

  get petAvatar(): PetAvatar | null {
    return this.avatar;
  }

  get bSkilling(): boolean {
    return this._bSkilling;
  }

  set bSkilling(bSkilling: boolean) {
    if (bSkilling === this._bSkilling) return;

    this._bSkilling = bSkilling;
    if (!bSkilling) this.tryTriggerGuWu();
  }

  /** Its bar shows the gauge. */
  override get bShowBloodBar(): boolean {
    return !this.bHidingBloodBar;
  }

  override get bloodHeight(): number {
    return (this.height / 2) * (this.petConfig?.mapScale ?? 1) + 20;
  }

  createAITree(): void {
    this.root = selector('root', 0, always, [
      this.createHookBranch(1000),
      selector('Lvl1', 150, always, [sequence('follow', 3, always, [everyTick(dt => this.follow(dt))])]),
    ]);
  }

  loadRes(): void {
    this.loadAvatar('game/PetDefault', host => this.enter(host));
  }

  override update(dt: number): void {
    super.update(dt);
    if (!this.avatar || !this.petConfig) return;

    this.updateAvatar(dt);
    this.forward = this.tempForward || this.role.forward;
    this.addFinalSkillPower(this.petConfig.addPowerSpeed * dt);
  }

  override tryUpdateZIndex(): void {
    this.zIndex = this.bShowTop ? Const.MAX_ZINDEX : this.role.zIndex + 1;
  }

  /** Its own attack counts, with the hero's bonuses. */
  override getAttack(target: FightActor, info: AttackInfo): number {
    target.hitProcess(this.role, info);
    return info.attackValue;
  }

  override getHit(): void {}

  getFinalSkillPower(): number {
    return this.finalSkillPower;
  }

  getFinalSkillNeedPower(): number {
    return this.finalSkillPowerNeedPower;
  }

  isFinalSkillCanUse(): boolean {
    return this.finalSkillPower >= this.finalSkillPowerNeedPower;
  }

  useFinalSkillPower(): boolean {
    if (!this.isFinalSkillCanUse()) return false;

    this.finalSkillPower = 0;
    return true;
  }

  /** What goes beyond a full gauge is lost. */
  addFinalSkillPower(points: number): void {
    const filled = this.finalSkillPower + points * (1 + this.RAMPAGE_SPEED);
    this.finalSkillPower = Math.min(filled, this.finalSkillPowerNeedPower);
    this.triggerFinalSkill();
  }

  _fullFinalSkillPower(): void {
    this.finalSkillPower = this.finalSkillPowerNeedPower;
  }

  triggerFinalSkill(): void {
    if (this.bSkillingAttack || !this.useFinalSkillPower()) return;

    if (this.petConfig) this.triggerSkillOfRow(this.petConfig.skillId);
    this.triggerSkill(ENTRY_ID.SKILL_PET_KE_YIN);
    this.triggerSkill(ENTRY_ID.SKILL_PET_QIANG_GONG);
  }

  private tryTriggerGuWu(): void {
    this.triggerSkill(ENTRY_ID.SKILL_PET_GU_WU);
  }

  private triggerSkillOfRow(skillId: string): void {
    const row = db.get_from_skill_db(skillId, 1);
    if (row) this.triggerSkill(row.entryId);
  }

  private follow(dt: number): void {
    const { role, tempTargetPos } = this;
    if (tempTargetPos) glide(this, tempTargetPos.x, tempTargetPos.y, dt);
    else glide(this, role.x - BEHIND_HERO * role.forward, role.y + ABOVE_HERO, dt);
  }

  private enter(host: Node): PetAvatar {
    const avatar = new PetAvatar(this.id, host);
    avatar.getSkeleton(() => {
      this.height = avatar.node?.height ?? this.height;
    });
    if (!this.petConfig) this.startBattle();
    return avatar;
  }

  private startBattle(): void {
    this.petConfig = db.get_from_pet_db(this.id);
    if (!this.petConfig) return;

    this.finalSkillPowerNeedPower = this.petConfig.skillNeedPower;
    this.actorScale = this.petConfig.mapScale;
    this.setScale(this.actorScale, this.actorScale);
    // Two qualities of one kind share a skill, of which only the better exists; it opens once.
    const learnt = this.petData.param.skillIds.flatMap(id => db.get_from_pet_skill_db(id) ?? []);
    const opening = learnt.filter(row => OPENING_SKILL_TYPES.includes(row.type)).map(row => row.skillId);
    for (const skillId of new Set(opening)) this.triggerSkillOfRow(skillId);
  }
}
