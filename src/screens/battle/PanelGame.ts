/*
 * Puts a battle on screen: it sets up the camera and the map root, creates the `GameController`
 * and feeds it time and touches. In each frame `update` passes on a capped time step, the battle
 * calls back into `updateUi` for marks, bars, captions and aids, and `lateUpdate` follows just
 * before drawing. The battle exists from `setUp` until `onDestroy`, and code that can run outside
 * that span checks for null. Dialogs hold it through `pauseBattle` and let it go through
 * `resumeBattle`.
 */
import type { Actor } from '@/battle/actor/Actor';
import type { Role } from '@/battle/fight/roles/Role';
import type { BattleScreen } from '@/battle/stage/BattleScreen';
import { GameController } from '@/battle/stage/GameController';
import { GAME_MODE, SOUND_ID } from '@/config/Const';
import { db } from '@/config/db';
import type { StageMapJson } from '@/config/maps/StageMapJson';
import { Panels } from '@/config/Panels';
import { Camera, ClearFlag } from '@/engine/Camera';
import { director } from '@/engine/director';
import { Layers } from '@/engine/Layers';
import type { Point } from '@/engine/math/Vec2';
import { Node } from '@/engine/Node';
import { JsonAsset } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { screen } from '@/engine/screen';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import type { UiComponent } from '@/toolkit/components/UiComponent';
import type { UiLoader } from '@/toolkit/objects/UiLoader';
import { mgrTip } from '@/ui/tips/mgrTip';
import { FguiTools } from '@/ui/touch/FguiTools';
import type { FguiTouchEvent } from '@/ui/touch/FguiTouchEvent';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { AutoSkill } from './aids/AutoSkill';
import { BattleSpeed } from './aids/BattleSpeed';
import { battleScreenMembers } from './battleScreenMembers';
import { Captions } from './hud/Captions';
import { FighterBars } from './hud/FighterBars';
import { PopUps } from './hud/PopUps';
import type { CustomMark } from './marks/CustomMark';
import { MarkBar } from './marks/MarkBar';

export interface PanelGameContext {
  stageMapJson: StageMapJson;
  stageId: number;
  gameMode: GAME_MODE;
  /** In the arena only. */
  oppoRankUserItem?: RankUserItem | null;
}

/** A slow frame slows the battle down instead of letting it jump. */
const MAX_FRAME_SECONDS = 0.019;
const CAMERA_PRIORITY = 10;

/** The screen on which every battle is played. It owns the battle, which ends with it. */
export class PanelGame
  extends defineView(PanelBase<PanelGameContext>, 'ui://game/PanelGame', battleScreenMembers)
  implements BattleScreen
{
  override readonly PANEL_NAME = '战斗';
  readonly camera = new Node('Camera').addComponent(Camera);
  readonly nodeRoot = new Node('MapRoot');
  gameController: GameController | null = null;

  private readonly markBar = new MarkBar(this);
  private readonly bars = new FighterBars(this);
  private readonly popUps = new PopUps(this);
  private readonly captions = new Captions(this);
  private readonly speed = new BattleSpeed(this);
  private readonly autoSkill = new AutoSkill(this);

  /**
   * Reads through to the aid, so there is no second copy of the switch to keep in step.
   */
  get bAutoSkill(): boolean {
    return this.autoSkill.bAutoSkill;
  }

  override getShadowAlpha(): number {
    return 0;
  }

  /**
   * False as well before the battle is created and after it has been released.
   */
  override isFighting(): boolean {
    return this.gameController?.bRunning ?? false;
  }

  /** The battle covers the screen, and one unit of its map is one unit of the interface. */
  override adapterResolution(): void {
    this.setSize(ViewManager.width, ViewManager.height);
    this.camera.orthoHeight = screen.visibleSize.height / 2;
    // What is read and tapped keeps clear of the notch and the home bar.
    const { y, yMax } = FrameworkAdapter.getSafeAreaRect();
    // With a safe area from 40 to 1240, for example, the content starts at 40 and is 1200 high.
    this.safeArea.setPosition(0, y);
    this.safeArea.setSize(ViewManager.width, yMax - y);
    super.adapterResolution();
    // Skipped while there is no battle; the layout can be adapted before `setUp` has run.
    this.gameController?.fitView();
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { gameMode } = this.context;
    MsgHandler.registerListeners(this, {
      [MESSAGE.SHOW_HURT_VALUE]: message => this.gameController?.__showHurtValue(message),
    });
    // `onDestroy` takes this off again with the same function and target. Both have to match, or
    // the closed screen would go on being called in every frame.
    director.on('before-draw', this.lateUpdate, this);
    mgrSound.playMusic(musicOf(this.context));
    loadAttackShapes();
    FguiTools.registerTouchHandler(this.nodePanelRoot, event => this.onTouchMap(event));

    // The mark bar is bound in here, so everything below that touches the marks has to stay after
    // this call.
    const battle = this.setUp();
    // The page is chosen by the name of the enum member, so every mode needs a page of exactly
    // that name.
    this.controllerGameMode.selectedPage = GAME_MODE[gameMode];
    this.captions.start();
    this.markBar.reportIfComplete();
    if (gameMode === GAME_MODE.PVP) this.hideMarksAndLinkEffs();
    if (gameMode === GAME_MODE.TRAINING) {
      // The training tools do nothing until they get this reference. The manual camera goes with
      // the dragging in `onTouchMap`, which works in this mode only.
      this.training.panel = this;
      battle.bInManualCamera = true;
    }
  }

  override update(dt: number): void {
    super.update(dt);
    // A frame of 0.05 seconds moves the battle on by 0.019, while one of 0.016 passes unchanged.
    // The panel itself gets the full time above.
    this.gameController?.update(Math.min(dt, MAX_FRAME_SECONDS));
  }

  override onDestroy(): void {
    super.onDestroy();
    director.off('before-draw', this.lateUpdate, this);
    // Without a battle the aids may never have been loaded, and saving them would then write their
    // starting values over the player's choices.
    if (!this.gameController) return;

    this.speed.save();
    this.autoSkill.save();
    this.gameController.releaseAll();
    this.gameController = null;
  }

  /** The battle calls it in every frame in which it runs, with the time that has passed in the battle. */
  updateUi(dt: number): void {
    const battle = this.gameController;
    if (!battle) return;

    this.markBar.updateLinks();
    this.bars.update(battle, dt);
    this.captions.update(battle);
    // Bought time lasts equally long at every speed.
    const playedSeconds = dt / battle.timeScale;
    // At double speed, 0.032 seconds of battle come down to 0.016 here. The division has to come
    // before this call, which may change `timeScale` when bought time runs out.
    this.speed.update(playedSeconds);
    this.autoSkill.update(playedSeconds);
  }

  getMarks(): readonly CustomMark[] {
    return this.markBar.curEffMarks;
  }

  getLinkEffs(): readonly UiLoader[] {
    return this.markBar.curLinkEffs;
  }

  hideMarksAndLinkEffs(): void {
    this.markBar.setVisible(false);
  }

  showMarksAndLinkEffs(): void {
    this.markBar.setVisible(true);
  }

  flyRuneUnlockByIdx(onDone: () => void, runeIdx: number, screenPos: Point): void {
    this.markBar.flyRune(runeIdx, screenPos, onDone);
  }

  getHurtValueRoot(): UiComponent {
    return this.nodeHurtValueRoot;
  }

  addExp(actor: Actor, value: number): void {
    this.popUps.showExp(actor, value);
  }

  triggerSkillName(role: Role, icon: string): void {
    this.popUps.queueSkillName(role, icon);
  }

  playDefenceSkillBanner(): void {
    this.effDefenceWord.play();
  }

  playAttackSkillBanner(): void {
    this.effAttackWord.play();
  }

  onBattleEnd(): void {
    ViewManager.triggerViewEvent(this, null, 'battleEnd');
  }

  /** Holds the battle for a dialog. False when it stands already: behind another dialog, or for good. */
  pauseBattle(): boolean {
    // Whoever gets true owes a `resumeBattle`. Whoever gets false must leave the battle alone, or
    // it would set going a battle that another dialog still holds.
    if (!this.gameController || this.gameController.bPause) return false;
    this.gameController.bPause = true;
    return true;
  }

  /** An ended battle takes no notice. */
  resumeBattle(): void {
    if (this.gameController) this.gameController.bPause = false;
  }

  onClickButtonGameSpeed(): void {
    this.speed.change();
  }

  onClickButtonAdAuto(): void {
    this.autoSkill.toggle();
  }

  onClickButtonBag(): void {
    // The battle is checked before it is paused, so the bag never opens over a missing one, and a
    // second press while it stands paused does nothing.
    if (!this.gameController || !this.pauseBattle()) return;
    ViewManager.openPanel(Panels.PanelGameBag, {
      accumulateDropItems: this.gameController.accumulateDropItems,
      // The battle stays paused while the question is open; only the answer to go on resumes it.
      fOnExit: () => this.askToLeave(),
      fOnContinue: () => this.resumeBattle(),
    });
  }

  private setUp(): GameController {
    const { stageMapJson, gameMode, stageId, oppoRankUserItem = null } = this.context;
    const { camera, nodeRoot } = this;
    this.markBar.bind();
    camera.clearFlags = ClearFlag.DEPTH;
    // The map root gets the same layer below. If the two differed, this camera would leave the map
    // out.
    camera.visibility = Layers.MAIN_GAME;
    camera.priority = CAMERA_PRIORITY;
    nodeRoot.layer = Layers.MAIN_GAME;
    this.nodePanelRoot.node.addChild(camera.node);
    this.nodePanelRoot.node.addChild(nodeRoot);
    // The battle's first step already draws the aids.
    this.autoSkill.load();
    this.speed.load();

    const battle = new GameController();
    // Stored before `init`, because the battle can call back into this screen while it starts, and
    // `updateUi` returns at once when it finds no battle.
    this.gameController = battle;
    battle.init(this, nodeRoot, camera, stageMapJson, gameMode, stageId, oppoRankUserItem);
    return battle;
  }

  /** The camera moves last. The bars go with it so that they don't swim, and numbers stay where they came from. */
  private lateUpdate(): void {
    this.gameController?.lateUpdate();
    this.bars.follow();
    const { x, y } = this.camera.node;
    // Shifts the numbers against the camera so that they stay put on the map. On a screen of 720
    // by 1280 with the camera at (100, 50), the root goes to (260, 690). The y is added because
    // the interface counts downwards and the map upwards.
    this.nodeHurtValueRoot.setPosition(this.width / 2 - x, this.height / 2 + y);
  }

  private onTouchMap(event: FguiTouchEvent): void {
    // Taps count in every mode, drags only in training.
    if (event.bClicked) this.gameController?.clickPos(event.originScreenPos);
    if (!event.bMove || this.context.gameMode !== GAME_MODE.TRAINING) return;

    const { node, orthoHeight } = this.camera;
    // Turns a drag on the screen into map units. With a visible height of 1280 and an
    // `orthoHeight` of 960 the zoom is 1.5, so a drag of 10 to the right moves the camera 15 to
    // the left, and the map keeps up with the finger.
    const zoom = orthoHeight / (screen.visibleSize.height / 2);
    node.setPosition(node.x - event._deltaX * zoom, node.y + event._deltaY * zoom);
  }

  private askToLeave(): void {
    // The main panel opens before this one closes, so there is a screen in place when the battle
    // goes.
    const leave = () => {
      ViewManager.openPanel(Panels.PanelMain);
      this.close();
    };
    mgrTip.alertPrompt2('提示', '退出将无法获得奖励，是否退出？', '退出', '继续', leave, () => this.resumeBattle());
  }
}

/** The arena and each land along the road play the fighting theme in their own way. */
function musicOf({ gameMode, stageId }: PanelGameContext): string {
  // The arena never looks at the stage. In the main mode the music comes from the stage's map
  // module; every other mode, and a stage, module or track that can't be found, ends at the common
  // theme.
  if (gameMode === GAME_MODE.PVP) return 'bgm_arena';
  const stage = gameMode === GAME_MODE.MAIN ? db.get_from_stage_db(stageId) : undefined;
  return (stage && db.get_from_stage_module_db(stage.mapModuleId)?.music) ?? SOUND_ID.bgm_instance;
}

function loadAttackShapes(): void {
  // The shapes are static, so all battles share them. They arrive in the background, perhaps after
  // the battle has begun, and a failed load leaves those of an earlier one in place.
  resources.load('cfg/AttackShape', JsonAsset, (_error, asset) => {
    if (asset) GameController.colliderShapeDatas = asset.read();
    else log.error('碰撞形状加载失败!');
  });
}
