import type { Point } from '@/battle/actor/Point';
import { PerformSystem } from '@/battle/actor/perform/PerformSystem';
import type { FightActor } from '@/battle/fight/FightActor';
import type { FightBattle, MarkSlot } from '@/battle/fight/FightBattle';
import { MonsterBase } from '@/battle/fight/monsters/MonsterBase';
import type { RolePVP } from '@/battle/fight/roles/RolePVP';
import { ACTOR_CATEGORY, GAME_MODE, type HURT_TYPE, SOUND_ID } from '@/config/Const';
import { db } from '@/config/db';
import { GUIDE_ID } from '@/config/ids/guides';
import type { MapActorRecord, RoadPathElement, StageMapJson } from '@/config/maps/StageMapJson';
import type { Row } from '@/config/tables/list';
import type { Camera } from '@/engine/Camera';
import type { Node } from '@/engine/Node';
import { world } from '@/engine/world';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import { Tools } from '@/foundation/Tools';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRole } from '@/systems/mgrRole';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { mgrTreasure } from '@/systems/mgrTreasure';
import type { Reveal } from '@/systems/rules/results';
import { GuideManager } from '@/ui/guide/GuideManager';
import type { BattleScreen } from './BattleScreen';
import { battleDebug, resetBattleDebug } from './battleDebug';
import { Curtain } from './Curtain';
import { Cutscenes } from './Cutscenes';
import { lazyIndexAt } from './constants';
import { AttackShapes, type AttackShapeTable } from './field/AttackShapes';
import { BattleCamera } from './field/BattleCamera';
import { BattleSpawner } from './field/BattleSpawner';
import { LastingSounds } from './field/LastingSounds';
import { MapActorFactory } from './field/MapActorFactory';
import { PictureHold } from './field/PictureHold';
import { RangeDrawing } from './field/RangeDrawing';
import { standApart } from './field/standApart';
import { fallRole, loadRole, loadRoleEnemy } from './heroes';
import { BattleLoot } from './loot/BattleLoot';
import type { DropItemEntry } from './loot/dropEntries';
import { type HurtValueMessage, HurtValues } from './numbers/HurtValues';
import { startOfNumbers } from './numbers/startOfNumbers';
import { RealmWaves } from './RealmWaves';
import { StageRoad } from './StageRoad';

const DUEL_SECONDS = 30;

/**
 * Runs one battle, of any mode: it builds the stage, drives the frame and decides the end, which a manager then pays
 * out. The battle's screen creates it, and calls `init`, `update` and `lateUpdate`, and at last `releaseAll`.
 */
export class GameController extends BattleSpawner implements FightBattle {
  /** The running battle, or the last one. */
  static ins: GameController | null = null;

  // These come with `init`.
  declare panel: BattleScreen;
  declare camera: Camera;
  declare view: BattleCamera;
  stageId = 0;
  mainStageConfig: Row<'stage_db'> | null = null;
  /** Only on a main stage. */
  road: StageRoad | null = null;
  /** Only in a secret realm. */
  waves: RealmWaves | null = null;
  readonly loot = new BattleLoot(this);
  readonly sounds = new LastingSounds();
  readonly performSystem = new PerformSystem();
  readonly cutscenes = new Cutscenes(this);

  /** The battle's clock, which runs at the battle's speed and stops at the end. */
  _curTime_ = 0;
  sysLazyIndex = 0;
  timeScale = 1;
  bGameStart = false;
  /** Null until the battle has ended. */
  bWin: boolean | null = null;
  killMonsterCount = 0;

  // The arena.
  oppoRankUserItem: RankUserItem | null = null;
  roleEnemy: RolePVP | null = null;
  pvpSkillPoolConfig: Row<'pvp_skill_pool'> | null = null;
  restPvpTime = DUEL_SECONDS;

  // The tutorial's hold on the marks.
  bWaitStartGuide140 = false;
  bBanClickMark = false;
  waitClickAttackCallback: (() => void) | null = null;
  waitClickDefenceCallback: (() => void) | null = null;

  /** In training, the monster that the next tap on the ground summons. */
  willCreateTrainMonsterId: string | null = null;
  willCreateTrainMonsterStageId = 0;

  private bHeld = false;
  /** The time by which the actors live. It runs on after the end, until the result comes in. */
  private stageTime = 0;
  private fallingBoss: MonsterBase | null = null;
  private readonly curtain = new Curtain();
  private readonly hurtValues = new HurtValues();
  private readonly pictures = new PictureHold();
  private readonly ranges = new RangeDrawing(this);
  private readonly inView: FightActor[] = [];

  static get colliderShapeDatas(): AttackShapeTable {
    return AttackShapes.colliderShapeDatas;
  }

  static set colliderShapeDatas(table: AttackShapeTable) {
    AttackShapes.colliderShapeDatas = table;
  }

  /** At every start of the game. */
  static reset(): void {
    GameController.ins = null;
    AttackShapes.reset();
    resetBattleDebug();
  }

  /** Dialogs set and clear it. Whatever they say, an ended battle stays paused, and one under a prompt waits. */
  get bPause(): boolean {
    return this.bHeld || this.bEnded || mgrGameTimer.isTimeStop();
  }

  set bPause(bPause: boolean) {
    this.bHeld = bPause;
  }

  get bEnded(): boolean {
    return this.bWin !== null;
  }

  /** The fighters move, and be it only to play the last blow out. */
  get bRunning(): boolean {
    return this.curtain.bWaiting ? !mgrGameTimer.isTimeStop() : !this.bPause;
  }

  get bCallerValid(): boolean {
    return this.root.isValid;
  }

  /** A boss is given his last moment: nobody walks on while he falls, or before his loot has landed. */
  get bBossFalling(): boolean {
    const boss = this.fallingBoss;
    if (!boss?.bCallerValid || !boss.active || !boss.skeleton) return false;
    return !boss.bDeadAnimEnd || this.getDropItems().some(item => item.bInBoom);
  }

  get bInvincible(): boolean {
    return battleDebug.bInvincible;
  }

  get bInManualCamera(): boolean {
    return this.view.bInManualCamera;
  }

  set bInManualCamera(bManual: boolean) {
    this.view.bInManualCamera = bManual;
  }

  get bWaitingSelectPath(): boolean {
    return this.road?.bWaitingSelectPath ?? false;
  }

  get bGettingRune(): boolean {
    return this.loot.bGettingRune;
  }

  get accumulateDropItems(): DropItemEntry[] {
    return this.loot.accumulateDropItems;
  }

  init(
    panel: BattleScreen,
    root: Node,
    camera: Camera,
    stageMapJson: StageMapJson,
    gameMode: GAME_MODE | undefined,
    stageId: number,
    oppoRankUserItem?: RankUserItem | null,
  ): void {
    GameController.ins = this;
    world.globals.GameController = this;
    this.panel = panel;
    this.camera = camera;
    this.MODE = gameMode ?? GAME_MODE.MAIN;
    this.stageId = stageId;
    this.oppoRankUserItem = oppoRankUserItem ?? null;
    if (this.MODE === GAME_MODE.PVP) this.pvpSkillPoolConfig = Tools.randomArr(Object.values(db.get_pvp_skill_pool()));
    else this.mainStageConfig = db.get_from_stage_db(stageId) ?? null;

    this.initField(root, stageMapJson);
    this.performSystem.init(this.cutscenes);
    MsgHandler.registerListeners(this, {
      [MESSAGE.MSG_ROLE_ENTRY_CHANGED]: this.onMsgRoleEntryChanged,
      [MESSAGE.MSG_ROLE_DIE]: () => this.curtain.onFall(),
    });
    this.loadStage();
    this.start();
    // So that the first frame that is drawn shows the map already.
    this.lateUpdate();
    this.advance(0);
  }

  /** One frame. */
  update(frameTime: number): void {
    if (!this.bGameStart) return;
    if (this.bEnded && !this.curtain.bWaiting) {
      // Loot on its way to the hero would hang in the air behind the result.
      for (const item of this.getDropItems()) item.update();
      return;
    }
    if (!this.bRunning || GuideManager.getRunnungGuideId() === GUIDE_ID.MARKS) {
      this.pictures.hold(this.root);
      this.sounds.hold();
      return;
    }

    this.pictures.release();
    this.sounds.release();
    this.advance(frameTime);
  }

  /** Just before the frame is drawn, also in a pause. */
  lateUpdate(): void {
    if (!this.bGameStart) return;

    this.view.updateCamera();
    this.cutscenes.shakeCamera();
  }

  /** A battle that stands still culls nothing, and a window that has grown meanwhile would show bare ground. */
  fitView(): void {
    if (!this.bGameStart) return;

    this.view.updateCamera();
    this.registry.cull(this.view, this.MODE === GAME_MODE.MAIN);
  }

  clickPos(screenPos: Point): void {
    const point = this.root.convertToNodeSpace(this.camera.screenToWorld(screenPos));
    const monsterId = this.willCreateTrainMonsterId;
    if (this.MODE === GAME_MODE.TRAINING && monsterId) {
      this.addMonster(monsterId, monsterId, point, 0, this.MODE, this.willCreateTrainMonsterStageId);
      this.willCreateTrainMonsterId = null;
    }
    for (const actor of this.registry.actorsAt(point)) actor.onClick(point, screenPos);
  }

  releaseAll(): void {
    this.bGameStart = false;
    this.pictures.release();
    this.sounds.hold();
    this.registry.releaseAll();
    this.hurtValues.releaseAll();
    this.collisionDetectionSystem.reset();
    this.role = null;
    MsgHandler.removeAllListeners(this);
  }

  getMarks(): readonly MarkSlot[] {
    return this.panel.getMarks();
  }

  getNextPathElement(): RoadPathElement | undefined {
    return this.road?.getNextPathElement();
  }

  arrivePathPoint(element: RoadPathElement): void {
    this.road?.arrivePathPoint(element);
  }

  tryDropItems(monster: FightActor, category: ACTOR_CATEGORY): void {
    if (this.bEnded) return;

    this.killMonsterCount += 1;
    this.curtain.onFall();
    if (category === ACTOR_CATEGORY.BOSS && monster instanceof MonsterBase) this.fallingBoss = monster;
    this.loot.dropFor(monster, category);
  }

  addAccumulateExp(exp: number): void {
    if (!this.bEnded) this.loot.addAccumulateExp(exp);
  }

  showHurtValue(fighter: FightActor, value: number, hurtTypes: readonly HURT_TYPE[]): void {
    const screenPos = this.toScreen(startOfNumbers(fighter, this.role));
    MsgHandler.sendMsg(MESSAGE.SHOW_HURT_VALUE, { value, hurtTypes, screenPos });
  }

  /** The screen hands the message back here. */
  __showHurtValue(message: HurtValueMessage): void {
    this.hurtValues.show(message, this.panel.getHurtValueRoot(), this.timeScale);
  }

  /** Where the camera shows a point of the map. */
  toScreen(point: Point): Point {
    return this.camera.worldToScreen(this.root.convertToWorldSpace(point));
  }

  /** In the arena either hero may be the one who died, while the other still waits for his spirit. */
  roleDie(): void {
    this.end(this.MODE === GAME_MODE.PVP && this.role?.bDeadForGood === false);
  }

  /** An end in the middle does not cut the frame short. */
  private advance(frameTime: number): void {
    const bPlayingOut = this.bEnded;
    this.curtain.update(frameTime);
    this.performSystem.updatePerforming(frameTime);
    const dt = frameTime * this.timeScale;
    this.stageTime += dt;
    this.sysLazyIndex = lazyIndexAt(this.stageTime);
    if (!bPlayingOut) this._curTime_ = this.stageTime;
    this.updateActors();
    standApart(this.getAllShowFightActors(this.inView), this.role, dt);
    this.collisionDetectionSystem.update(dt);
    if (bPlayingOut) return;

    this.road?.update(dt);
    this.panel.updateUi(dt);
    if (this.bEnded) return;

    this.waves?.update(dt);
    this.tryStartMarkGuide();
    if (this.MODE === GAME_MODE.PVP) this.updateDuel(dt);
  }

  private loadStage(): void {
    const { roadPath, actors } = this.stageMapJson;
    const win = () => this.end(true);
    if (this.MODE === GAME_MODE.MAIN && roadPath) this.road = new StageRoad(this, roadPath, win);
    if (this.MODE === GAME_MODE.SECRET_REALM) {
      const realm = mgrSecretRealm.getSecretRealm(false);
      const towerOrTreasureStageConfigMap = realm ? mgrSecretRealm.getStageWaveConfigs(realm.templateId) : {};
      this.waves = new RealmWaves(this, Object.values(towerOrTreasureStageConfigMap), win);
    }
    this.view = new BattleCamera(this.camera, this.mapRect);

    for (const record of actors.filter(candidate => this.isOnStage(candidate))) {
      const actor = MapActorFactory.createActor(record, this.root, this);
      if (actor) this.mapActor(actor);
    }
  }

  /** Outside the main stages, a map's monsters are only the models of those that are summoned. */
  private isOnStage({ category, id }: MapActorRecord): boolean {
    if (category === ACTOR_CATEGORY.MONSTER || category === ACTOR_CATEGORY.BOSS) return this.MODE === GAME_MODE.MAIN;
    if (category === ACTOR_CATEGORY.RUNE) return !mgrTreasure.isHaveTreasure(id);
    return category !== ACTOR_CATEGORY.SWORD && !category.includes('NPC');
  }

  private start(): void {
    const role = loadRole(this);
    if (this.MODE !== GAME_MODE.PVP) this.view.cameraFollowTarget = role;
    else if (this.oppoRankUserItem) this.roleEnemy = loadRoleEnemy(this, this.oppoRankUserItem);
    this.bGameStart = true;
    if (this.MODE === GAME_MODE.MAIN && this.stageId === 1 && mgrGameStage.getRevengeCount() === 0) fallRole(role);
  }

  private updateActors(): void {
    const { registry, view } = this;
    const bMainStage = this.MODE === GAME_MODE.MAIN;
    registry.tryLoadRes();
    registry.cull(view, bMainStage);
    if (bMainStage) registry.updateHidden(view.lazyUpdateRect, this.stageTime, this.sysLazyIndex);
    this.ranges.drawRange();
    registry.updateAll(this.stageTime, this.sysLazyIndex);
  }

  /** The lesson waits until there is somebody to strike. */
  private tryStartMarkGuide(): void {
    if (this.MODE !== GAME_MODE.MAIN || !this.role?.getCurAttackEnemy()) return;
    if (!this.bWaitStartGuide140 && !this.isFirstMarkReady()) return;

    this.bWaitStartGuide140 = false;
    GuideManager.tryStartUnlessCompleted(GUIDE_ID.MARKS);
  }

  /** Whoever closed the page in the lesson has his first stone already, and no unlock brings it again. */
  private isFirstMarkReady(): boolean {
    return this.role?.markSystem?.getMarkTypeNum() === 1 && this.getMarks().some(mark => mark.bWaitingClick);
  }

  /** When the time is up, a draw is a loss. */
  private updateDuel(dt: number): void {
    this.restPvpTime = Math.max(0, this.restPvpTime - dt);
    if (this.restPvpTime === 0) this.end((this.role?.hp ?? 0) > (this.roleEnemy?.hp ?? 0));
  }

  /** A battle ends once, and training never does. */
  private end(bWin: boolean): void {
    if (this.bEnded || this.MODE === GAME_MODE.TRAINING) return;

    this.bWin = bWin;
    this.panel.onBattleEnd();
    // He is paid at once, since he may close the page as soon as the last monster has fallen.
    const reveal: Reveal = showResult =>
      this.curtain.holdBack(() => {
        this.sounds.hold();
        mgrSound.playSound(bWin ? SOUND_ID.win : SOUND_ID.lose);
        showResult();
      });
    const { accumulateExp, openedBoxIds } = this.loot;
    // Copies: what drops later in this frame is not paid, and so must not be shown, nor make a shown pile larger.
    const accumulateDropItems = this.loot.accumulateDropItems.map(entry => ({ ...entry }));
    if (this.MODE === GAME_MODE.MAIN) {
      const { _curTime_, stageId } = this;
      mgrGameStage.endStage(bWin, accumulateExp, accumulateDropItems, _curTime_, stageId, openedBoxIds, reveal);
    } else if (this.MODE === GAME_MODE.SECRET_REALM) {
      mgrSecretRealm.endStage(bWin, accumulateDropItems, this.MODE, reveal);
    } else if (this.oppoRankUserItem) {
      mgrPVP.endGamePVP(bWin, this.oppoRankUserItem, reveal);
    }
  }

  private onMsgRoleEntryChanged(): void {
    this.role?.replaceEntries(mgrRole.getRoleEntries());
  }
}
