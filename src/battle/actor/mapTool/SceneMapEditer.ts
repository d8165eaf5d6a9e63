/*
 * Runs the map tool in one of two modes, which `navigationStageId` picks once the scene has
 * loaded. Both go through `openMap`, which swaps the map under `nodeRoot`, gives it a fresh
 * controller and hands that to a callback. With one map, the callback starts listening to the
 * pointer, whose events lead to zooming, panning or tapping, where two taps make a test path. With
 * all maps, a queue of ids is worked off, and the callback given to each export opens the next
 * map.
 */
import { db } from '@/config/db';
import { Camera } from '@/engine/Camera';
import { Graphics } from '@/engine/draw/Graphics';
import { input } from '@/engine/input/input';
import type { PointerInput } from '@/engine/input/PointerInput';
import { Color } from '@/engine/math/Color';
import { clamp } from '@/engine/math/scalar';
import { Node } from '@/engine/Node';
import { instantiate } from '@/engine/prefab/instantiate';
import { Prefab } from '@/engine/resources/assets';
import { screen } from '@/engine/screen';
import { Label } from '@/engine/text/Label';
import { CTools } from '@/foundation/CTools';
import { time } from '@/foundation/helpers/clock';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Timer } from '@/foundation/Timer';
import { SceneBase } from '@/ui/scene/SceneBase';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import type { Point } from '../Point';
import { drawDot, drawLine } from './drawings';
import { GameRemoteRouter } from './link/GameRemoteRouter';
import { MapEditerController } from './MapEditerController';

export interface MapEditerContext {
  /** The id of a row of `stage_module_db`, or `ALL_MAPS`. */
  navigationStageId: string;
}

export const ALL_MAPS = '-1';
const FARTHEST_ZOOM = 5000;
/**
 * The share by which one wheel event changes the view height: 1000 becomes 900 or 1100. In and out
 * again gives 990, not 1000.
 */
const ZOOM_STEP = 0.1;
const TIP_SECONDS = 4;
/** With Ctrl, a browser takes either for a change to its first tab. */
const EXPORT_KEYS = ['DIGIT_1', 'NUM_1'];
const MAGENTA = new Color(255, 0, 255);

/** The map tool. It shows one map to pan, zoom, export and try paths on, or exports all maps one after the other. */
export class SceneMapEditer extends defineView(SceneBase<MapEditerContext>, 'scene/SceneMapEditer', () => ({
  CC_labelTip: Label,
  CC_nodeBg: Node,
  CC_nodeCamera: Camera,
  CC_nodeGraphics: Graphics,
  CC_nodeRoot: Node,
})) {
  /**
   * Unset until the first prefab has loaded, so a key or tap that comes earlier gets no export and
   * no path.
   */
  editerController: MapEditerController | undefined;
  /** The first tap of a test path, until the second comes. */
  private pathStart: Point | undefined;
  private tipTimer: Timer | undefined;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    ViewManager.setCanvasShown(false);
    GameRemoteRouter.create();
    if (this.context.navigationStageId === ALL_MAPS) this.autoExportAllMap();
    else this.initEditor();
    MsgHandler.registerListeners(this, {
      MSG_DEBUG_KEY_DOWN: key => {
        if (key === 'ctrl+1') this.doNavigation();
      },
    });
    // The set belongs to the shared `input`, not to this scene, so `onDestroy` has to take out the
    // same keys.
    for (const key of EXPORT_KEYS) input.claimedKeys.add(key);
    this.showTip('ctrl+1可导出寻路配置');
  }

  override onDestroy(): void {
    super.onDestroy();
    for (const key of EXPORT_KEYS) input.claimedKeys.delete(key);
    ViewManager.setCanvasShown(true);
  }

  /** The game's own tips are hidden with the rest of the user interface. */
  showTip(text: string): void {
    this.labelTip.string = text;
    // Without this stop, a tip shown 3 seconds after another would be wiped by the older timer
    // after 1 second.
    this.tipTimer?.stop();
    this.tipTimer = Timer.callLater(TIP_SECONDS, () => {
      this.labelTip.string = '';
    });
  }

  doNavigation(): void {
    // The run over all maps starts each export itself.
    if (this.context.navigationStageId !== ALL_MAPS) this.editerController?.generateNavigationData();
  }

  private initEditor(): void {
    this.openMap(this.context.navigationStageId, true, () => {
      CTools.registerTouchHandler(this.nodeBg, event => this.onPointer(event));
    });
  }

  private autoExportAllMap(): void {
    const waiting: string[] = [];
    db.foreach_from_stage_module_db(id => {
      waiting.push(id);
    });
    const began = time();
    const exportNext = () => {
      const id = waiting.shift();
      if (id === undefined) {
        log.warn(`导出所有模版完毕,耗时：${Math.floor(time() - began)}s`);
        return;
      }

      log.warn(`开始导出地图模版${id}`);
      // `exportNext` goes along as the callback, so the next map waits until the controller calls
      // it.
      this.openMap(id, false, controller =>
        Timer.callLater(0.1, () => controller.generateNavigationData(exportNext), this),
      );
    };
    exportNext();
  }

  /** Puts a map, with a controller of its own, in the place of the one before. */
  private openMap(id: string, isWatched: boolean, onOpened: (controller: MapEditerController) => void): void {
    this.nodeRoot.destroyAllChildren();
    this.editerController?.destroy();
    CTools.loadRes(db.get_from_stage_module_db(id)?.mapPrefab ?? '', Prefab, (_error, prefab) => {
      // The scene can be closed while the prefab loads, and its nodes must not be touched then.
      if (!this.isValid) return;
      if (!prefab) {
        log.error('地图预制加载失败!');
        return;
      }

      this.nodeRoot.addChild(instantiate(prefab));
      const controller = this.nodeRoot.addComponent(MapEditerController);
      // These are set before `tryStart` so that they are in place when it runs. A run over all
      // maps passes null for the graphics and turns the log off.
      controller.panel = this;
      controller.stageId = id;
      controller.bShowLog = isWatched;
      controller.graphics = isWatched ? this.nodeGraphics : null;
      controller.tryStart(prefab.data);
      this.editerController = controller;
      onOpened(controller);
    });
  }

  private onPointer(event: PointerInput): void {
    if (event.name === 'MOUSE_WHEEL') this.onMouseWheel(event);
    else if (event.name === 'MOVE') this.pan(event);
    else if ((event.name === 'END' || event.name === 'CANCEL') && event.isInClickRange()) this.onTap(event.location);
  }

  private onMouseWheel({ scrollY }: PointerInput): void {
    const camera = this.nodeCamera;
    // A positive `scrollY` lowers the view height and so moves in. At 4800, one step out would be
    // 5280 and is held at 5000.
    const height = camera.orthoHeight * (scrollY > 0 ? 1 - ZOOM_STEP : 1 + ZOOM_STEP);
    camera.orthoHeight = clamp(height, screen.designSize.height / 2, FARTHEST_ZOOM);
  }

  /** The map follows the finger at any zoom. */
  private pan({ location, previousLocation }: PointerInput): void {
    const camera = this.nodeCamera;
    // Both places go through the camera at its present zoom, so the shift is in world units. It is
    // old minus new: a finger that goes 10 units right moves the camera 10 left.
    const shift = camera.screenToWorld(previousLocation).subtract(camera.screenToWorld(location));
    camera.node.position = shift.add(camera.node.position);
  }

  private onTap(screenPoint: Point): void {
    const point = this.nodeRoot.convertToNodeSpace(this.nodeCamera.screenToWorld(screenPoint));
    log.log('点击', point);
    drawDot(this.nodeGraphics, point, Color.YELLOW);
    const start = this.pathStart;
    // Taps work in pairs: the second clears the start before the path is sought, so a third begins
    // a new pair even if none was found.
    this.pathStart = start ? undefined : point;
    if (start) drawLine(this.nodeGraphics, this.editerController?.findPath(start, point) ?? [], MAGENTA);
  }
}
