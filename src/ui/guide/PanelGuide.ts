/*
 * Draws the overlay of one tutorial step and keeps it on targets that may move, vanish or lie in a
 * camera's world. update looks up the targets first, then decides whether the overlay has to step
 * aside, and last places hole, finger and tip from the targets found in that frame. fillMask and
 * fillGuide choose what is visible and run again whenever isAside flips, whereas the other update
 * methods place what is shown. Positions are in the overlay's coordinates, with y pointing down.
 */
import { Camera } from '@/engine/Camera';
import { Layers } from '@/engine/Layers';
import { Rect } from '@/engine/math/Rect';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import type { Node } from '@/engine/Node';
import { Tween, tween } from '@/engine/tween/Tween';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { Appearance } from '@/toolkit/input/Appearance';
import { Controller } from '@/toolkit/motion/Controller';
import { GGraph } from '@/toolkit/objects/GGraph';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiObject } from '@/toolkit/objects/UiObject';
import { GRichTextField } from '@/toolkit/text/GRichTextField';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PanelBase, PanelStype } from '@/ui/view/PanelBase';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { findSights, isText } from './findSights';
import {
  adjustArea,
  findFreePlace,
  fitFrame,
  handParts,
  placeHand,
  placeTip,
  type Sight,
  WEIGHT,
} from './guideGeometry';
import { type GuideOverlayContext, GuideType, MaskType } from './guideTypes';
import { findTopLevelView } from './placeOverlay';

/**
 * Parts without a target are parked here and keep their visible flag, which belongs to fillMask
 * and fillGuide.
 */
const OFF_SCREEN: Point = { x: -2048, y: -2048 };
const DRAG_SPEED = 400;
const FADE_SECONDS = 0.3;
/** The tap that ended the last step has yet to change the screen. */
const SETTLING_SECONDS = 0.1;
/** A target that floats up and down sways no farther than this. */
const SWAY = 8;

/**
 * The drag finger goes from starting to moving to fading and round again. No branch of
 * updateDragFinger handles fading, so the finger rests until the fade calls back or fewer than two
 * targets are left.
 */
enum DragPhase {
  starting = -1,
  moving = 1,
  fading = -2,
}

/** What a tutorial step lays over the screen: a mask with a hole, a finger and a tip, which all follow the targets. */
export class PanelGuide extends defineView(PanelBase<GuideOverlayContext>, 'ui://guide/PanelGuide', () => ({
  cc_ctrlGuideType: Controller,
  cc_fingerClick: UiComponent,
  cc_fingerDrag: UiImage,
  cc_graphBlackHole: GGraph,
  cc_graphWhiteHole: GGraph,
  cc_maskBlack: UiComponent,
  cc_maskWhite: UiComponent,
  cc_maskBlackHole: UiComponent,
  cc_maskWhiteHole: UiComponent,
  cc_textTipContent: GRichTextField,
  cc_tip: UiComponent,
  cc_holeFrame: UiImage,
})) {
  private graphHole: GGraph | null = null;
  private dragTargetNodeIndex = DragPhase.starting;
  /** The targets of this frame, and the camera of those that lie outside the user interface. */
  private targets: Node[] = [];
  private camera: Camera | null = null;
  /** The lengths for which finger and tip were last placed. */
  private placedFor: number[] = [];
  /**
   * Counts down only while no other panel lies on top, so time spent under a dialog doesn't use up
   * the delay.
   */
  private secondsToWait = 0;
  /** Nothing of the overlay shows while the player is to see what has just happened, or a dialog that lies above. */
  isAside = false;

  override _getPanelStyle(): PanelStype {
    return PanelStype.full;
  }

  override isShadowEnabled(): boolean {
    return false;
  }

  override adapterResolution(): void {
    this.setSize(UiRoot.inst.width, UiRoot.inst.height);
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    for (const mask of [this.maskBlack, this.maskWhite, this.maskBlackHole, this.maskWhiteHole]) {
      mask.onClick(() => this.onClickMaks());
    }
    // A delay of 0.05 is raised to 0.1, and one of 2 stays. The wait, isAside and the targets have
    // to be set before fillMask and fillGuide, which depend on them.
    this.secondsToWait = Math.max(this.context.delay ?? 0, SETTLING_SECONDS);
    this.isAside = this.mustStepAside();
    this.findTargets();
    this.fillMask();
    this.fillGuide();
    MsgHandler.registerListeners(this, { MSG_CANCEL_GUIDE: this.onMsgCanceGuide });
  }

  override update(dt: number): void {
    super.update(dt);
    this.findTargets();
    if (!this.isCovered()) this.secondsToWait -= dt;
    if (this.isAside !== this.mustStepAside()) {
      this.isAside = !this.isAside;
      this.appearance = new Appearance();
      this.fillMask();
      this.fillGuide();
    }
    if (this.isAside) return;
    this.updateHole();
    this.updateFinger(dt);
    this.updateTip();
  }

  onClickMaks(): void {
    log.log('PanelGuide.onClickMask');
    ViewManager.triggerViewEvent(this, 'mask', 'click');
  }

  onMsgCanceGuide(): void {
    this.close();
  }

  /**
   * A blocking mask with targets still shows a hole, but opaque then takes the taps there as well.
   * Without targets, even a mask type with a hole falls back to the plain full mask.
   */
  @requireResourceLoaded
  fillMask(): void {
    const { ndoeUrls } = this.context;
    const maskType = this.isAside ? MaskType.none : this.context.maskType;
    const isBlack = maskType === MaskType.black_holeCanClick || maskType === MaskType.black_blockAll;
    const isWhite = maskType === MaskType.white_holeCanClick || maskType === MaskType.white_blockAll;
    const hasHole = ndoeUrls.length > 0 && (isBlack || isWhite);
    this.maskBlack.visible = isBlack && !hasHole;
    this.maskWhite.visible = isWhite && !hasHole;
    this.maskBlackHole.visible = isBlack && hasHole;
    this.maskWhiteHole.visible = isWhite && hasHole;
    this.holeFrame.visible = hasHole;
    this.graphHole = hasHole ? (isBlack ? this.graphBlackHole : this.graphWhiteHole) : null;
    // An overlay with a mask shows nothing while aside but still takes the taps that reach it, or
    // the player could act before the step appears.
    const takesAll = this.isAside && this.context.maskType !== MaskType.none;
    this.opaque = takesAll || maskType === MaskType.black_blockAll || maskType === MaskType.white_blockAll;
    this.updateHole();
  }

  @requireResourceLoaded
  fillGuide(): void {
    const { guideType, tipContent = '' } = this.context;
    this.fingerClick.visible = guideType === GuideType.click && !this.isAside;
    this.fingerDrag.visible = guideType === GuideType.drag && !this.isAside;
    this.tip.visible = tipContent !== '' && !this.isAside;
    this.textTipContent.text = tipContent;
    this.updateFinger(0);
    this.updateTip();
  }

  private mustStepAside(): boolean {
    return this.secondsToWait > 0 || this.isCovered();
  }

  private isCovered(): boolean {
    return ViewManager.getPanels().at(-1) !== this;
  }

  private findTargets(): void {
    this.targets = ViewManager.findNodes(this.context.ndoeUrls);
    this.camera = ViewManager.findComponent(this.context.cameraUrl, Camera);
  }

  private updateHole(): void {
    if (!this.graphHole) return;
    const bounds = this.calcBounds();
    const area = bounds && fitFrame(bounds, ViewManager);
    for (const shape of [this.graphHole, this.holeFrame]) {
      if (area) shape.setSize(area.width, area.height);
      moveTo(shape, area?.center ?? OFF_SCREEN);
    }
  }

  /**
   * The click finger is only parked here. updateTip puts it on its target, because the tip has to
   * make room for the hand.
   */
  private updateFinger(dt: number): void {
    if (this.fingerDrag.visible) this.updateDragFinger(dt);
    if (!this.fingerClick.visible || this.targets.length > 0) return;
    log.warn('PanelGuide 点击引导更新失败，至少需要1个节点才能拖动');
    moveTo(this.fingerClick, OFF_SCREEN);
  }

  private updateDragFinger(dt: number): void {
    const finger = this.fingerDrag;
    if (this.targets.length < 2) {
      log.warn('PanelGuide 拖动引导更新失败，至少需要2个节点才能拖动');
      moveTo(finger, OFF_SCREEN);
      this.dragTargetNodeIndex = DragPhase.starting;
    } else if (this.dragTargetNodeIndex === DragPhase.starting) {
      finger.alpha = 0;
      this.fadeDragFinger(1).start();
      moveTo(finger, this.calcNodeArea(this.targets[0]).center);
      this.dragTargetNodeIndex = DragPhase.moving;
    } else if (this.dragTargetNodeIndex === DragPhase.moving) {
      // The goal is worked out anew in each frame, so the finger follows a second target that
      // moves. At 0.05 seconds a frame the stride is 400 * 0.05 = 20.
      this.dragTowards(this.calcNodeArea(this.targets[1]).center, DRAG_SPEED * dt);
    }
  }

  private dragTowards(goal: Point, stride: number): void {
    const finger = this.fingerDrag;
    const distance = Vec2.distance(finger, goal);
    // With 100 to go and a stride of 20, lerp gets 0.2. A goal within one stride is reached at
    // once, so the finger can't overshoot and the division never meets a distance of 0.
    if (distance > stride) {
      moveTo(finger, new Vec2(finger.x, finger.y).lerp(goal, stride / distance));
      return;
    }

    moveTo(finger, goal);
    this.dragTargetNodeIndex = DragPhase.fading;
    const startAgain = () => {
      this.dragTargetNodeIndex = DragPhase.starting;
    };
    this.fadeDragFinger(0).call(startAgain).start();
  }

  private fadeDragFinger(alpha: number): Tween<UiImage> {
    // Ends an earlier fade, so that two tweens don't pull at alpha and a startAgain still pending
    // can't reset the phase during a new round.
    Tween.stopAllByTarget(this.fingerDrag);
    return tween(this.fingerDrag).to(FADE_SECONDS, { alpha });
  }

  /** Places tip and finger. They stay while the targets do, or a tip would dance around every text that changes. */
  private updateTip(): void {
    if (this.isAside) return;
    const { tip, fingerClick } = this;
    const area = this.calcBounds();
    const { x, y, width, height } = area ?? new Rect();
    const lengths = [x, y, width, height, tip.width, tip.height, ViewManager.width, ViewManager.height];
    // Compares with the last placement, not the last frame: x going from 100 to 105 changes
    // nothing, but going on to 110 makes a difference of 10 and places the parts anew. On the
    // first call placedFor is empty, so the differences are NaN and the parts are placed.
    if (lengths.every((length, index) => Math.abs(length - this.placedFor[index]) <= SWAY)) return;
    this.placedFor = lengths;

    // The order matters: the hand is placed among these sights, then joins them together with the
    // target area, so that the tip is placed with regard to both.
    const sights = this.findSights();
    if (fingerClick.visible && this.targets.length > 0) {
      const hand = placeHand(this.calcNodeArea(this.targets[0]), ViewManager, sights);
      moveTo(fingerClick, hand);
      fingerClick.rotation = hand.rotation;
      sights.push(...handParts(hand).map(box => ({ box, weight: WEIGHT.target })));
    }
    if (area) sights.push({ box: area, weight: WEIGHT.target });
    if (tip.visible)
      moveTo(tip, findFreePlace(placeTip(area, tip, ViewManager, this.context), tip, ViewManager, sights));
  }

  /** What the tip speaks of, and all else that there is to see in the view of the target. */
  private findSights(): Sight[] {
    const { ndoeUrls, aboutUrls = [] } = this.context;
    const view = findTopLevelView(ndoeUrls) ?? ViewManager.getPanels().findLast(panel => panel !== this);
    const subjects = ViewManager.findNodes(aboutUrls).map(node => ({ box: this.boxOf(node), weight: WEIGHT.subject }));
    const others = (view ? findSights(view) : []).map(object => ({
      box: this.boxOf(object.node),
      weight: isText(object) ? WEIGHT.text : WEIGHT.icon,
    }));
    return [...subjects, ...others];
  }

  private calcBounds(): Rect | null {
    return this.targets.length > 0 ? adjustArea(this.surround(this.targets), this.context) : null;
  }

  /**
   * The area of one node, for the finger, where calcBounds spans all targets. Of the step's
   * settings just nodeAreaOffset is handed on, so nodeAreaExt has no say in where the finger
   * points.
   */
  private calcNodeArea(node: Node): Rect {
    return adjustArea(this.surround([node]), { nodeAreaOffset: this.context.nodeAreaOffset });
  }

  private surround(nodes: readonly Node[]): Rect {
    const boxes = nodes.flatMap(withLabels).map(node => this.boxOf(node));
    // Each box gives two corners: boxes from (10, 10) to (30, 30) and from (50, 20) to (60, 40)
    // are spanned by one from (10, 10) to (60, 40).
    return new Rect().surround(boxes.flatMap(({ x, y, xMax, yMax }) => [x, y, xMax, yMax]));
  }

  /** A target in the overlay's coordinates. One in the battle's world is a point. */
  private boxOf(node: Node): Rect {
    const { container } = this;
    const box = new Rect();
    if (node.layer === Layers.UI_2D) {
      node.getBoundingBoxToWorld(box);
      // World y points up and the overlay's y down, so the top left corner is at yMax, and a local
      // y of -50 becomes 50. Width and height are taken from the world box unchanged.
      const corner = container.convertToNodeSpace({ x: box.xMin, y: box.yMax });
      return box.set(corner.x, -corner.y, box.width, box.height);
    }

    const point = this.camera?.convertToUINode(node.worldPosition, container);
    if (point) return box.set(point.x, -point.y, 0, 0);
    log.error('PanelGuide.calcBounds camera not found! return screen center pos');
    return box.set(ViewManager.width / 2, ViewManager.height / 2, 0, 0);
  }
}

/** A button's name may stand below it. */
function withLabels(node: Node): Node[] {
  // A node that belongs to no UiObject stands alone. Otherwise the texts found in it widen the
  // area, even where they hang outside the node's own box.
  const object = UiObject.of(node);
  const labels = object ? findSights(object).filter(isText) : [];
  return [node, ...labels.map(label => label.node)];
}

function moveTo(object: UiObject, { x, y }: Point): void {
  object.setPosition(x, y);
}
