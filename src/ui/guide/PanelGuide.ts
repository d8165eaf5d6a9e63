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
import { Controller } from '@/toolkit/motion/Controller';
import { GGraph } from '@/toolkit/objects/GGraph';
import { UiImage } from '@/toolkit/objects/UiImage';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { GRichTextField } from '@/toolkit/text/GRichTextField';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PanelBase, PanelStype } from '@/ui/view/PanelBase';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { adjustArea, placeTip } from './guideGeometry';
import { type GuideOverlayContext, GuideType, MaskType } from './guideTypes';

const OFF_SCREEN: Point = { x: -2048, y: -2048 };
const DRAG_SPEED = 400;
const FADE_SECONDS = 0.3;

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
  private readonly area = new Rect();
  private readonly box = new Rect();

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
    this.findTargets();
    this.fillMask();
    this.fillGuide();
    MsgHandler.registerListeners(this, { MSG_CANCEL_GUIDE: this.onMsgCanceGuide });
  }

  override update(dt: number): void {
    super.update(dt);
    this.findTargets();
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

  @requireResourceLoaded
  fillMask(): void {
    const { maskType, ndoeUrls } = this.context;
    const isBlack = maskType === MaskType.black_holeCanClick || maskType === MaskType.black_blockAll;
    const isWhite = maskType === MaskType.white_holeCanClick || maskType === MaskType.white_blockAll;
    const hasHole = ndoeUrls.length > 0 && (isBlack || isWhite);
    this.maskBlack.visible = isBlack && !hasHole;
    this.maskWhite.visible = isWhite && !hasHole;
    this.maskBlackHole.visible = isBlack && hasHole;
    this.maskWhiteHole.visible = isWhite && hasHole;
    this.holeFrame.visible = hasHole;
    this.graphHole = hasHole ? (isBlack ? this.graphBlackHole : this.graphWhiteHole) : null;
    this.opaque = maskType === MaskType.black_blockAll || maskType === MaskType.white_blockAll;
    this.updateHole();
  }

  @requireResourceLoaded
  fillGuide(): void {
    const { guideType, tipContent = '' } = this.context;
    this.fingerClick.visible = guideType === GuideType.click;
    this.fingerDrag.visible = guideType === GuideType.drag;
    this.tip.visible = tipContent !== '';
    this.textTipContent.text = tipContent;
    this.updateFinger(0);
    this.updateTip();
  }

  private findTargets(): void {
    this.targets = ViewManager.findNodes(this.context.ndoeUrls);
    this.camera = ViewManager.findComponent(this.context.cameraUrl, Camera);
  }

  private updateHole(): void {
    if (!this.graphHole) return;
    const area = this.calcBounds(this.targets);
    for (const shape of [this.graphHole, this.holeFrame]) {
      if (area) shape.setSize(area.width, area.height);
      moveTo(shape, area?.center ?? OFF_SCREEN);
    }
  }

  private updateFinger(dt: number): void {
    if (this.fingerDrag.visible) this.updateDragFinger(dt);
    if (!this.fingerClick.visible) return;

    const target = this.targets.at(0);
    if (!target) log.warn('PanelGuide 点击引导更新失败，至少需要1个节点才能拖动');
    moveTo(this.fingerClick, target ? this.calcNodeCenterPos(target) : OFF_SCREEN);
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
      moveTo(finger, this.calcNodeCenterPos(this.targets[0]));
      this.dragTargetNodeIndex = DragPhase.moving;
    } else if (this.dragTargetNodeIndex === DragPhase.moving) {
      this.dragTowards(this.calcNodeCenterPos(this.targets[1]), DRAG_SPEED * dt);
    }
  }

  private dragTowards(goal: Point, stride: number): void {
    const finger = this.fingerDrag;
    const distance = Vec2.distance(finger, goal);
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
    Tween.stopAllByTarget(this.fingerDrag);
    return tween(this.fingerDrag).to(FADE_SECONDS, { alpha });
  }

  private updateTip(): void {
    if (this.tip.visible)
      moveTo(this.tip, placeTip(this.calcBounds(this.targets), this.tip, ViewManager, this.context));
  }

  private calcBounds(nodes: readonly Node[]): Rect | null {
    if (nodes.length === 0) return null;

    let [left, top, right, bottom] = [Infinity, Infinity, -Infinity, -Infinity];
    for (const node of nodes) {
      const box = this.boxOf(node);
      left = Math.min(left, box.xMin);
      top = Math.min(top, box.yMin);
      right = Math.max(right, box.xMax);
      bottom = Math.max(bottom, box.yMax);
    }
    return adjustArea(this.area.set(left, top, right - left, bottom - top), this.context);
  }

  private calcNodeCenterPos(node: Node): Point {
    return adjustArea(this.boxOf(node), this.context).center;
  }

  /** A target in the overlay's coordinates. One in the battle's world is a point. */
  private boxOf(node: Node): Rect {
    const { box, container } = this;
    if (node.layer === Layers.UI_2D) {
      node.getBoundingBoxToWorld(box);
      const corner = container.convertToNodeSpace({ x: box.xMin, y: box.yMax });
      return box.set(corner.x, -corner.y, box.width, box.height);
    }

    const point = this.camera?.convertToUINode(node.worldPosition, container);
    if (point) return box.set(point.x, -point.y, 0, 0);
    log.error('PanelGuide.calcBounds camera not found! return screen center pos');
    return box.set(ViewManager.width / 2, ViewManager.height / 2, 0, 0);
  }
}

function moveTo(object: UiObject, { x, y }: Point): void {
  object.setPosition(x, y);
}
