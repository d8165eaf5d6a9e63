import type { Actor } from '@/battle/actor/Actor';
import type { Point } from '@/battle/actor/Point';
import type { Camera } from '@/engine/Camera';
import { Rect } from '@/engine/math/Rect';
import { Vec2 } from '@/engine/math/Vec2';
import { Tools } from '@/foundation/Tools';
import { ViewManager } from '@/ui/ViewManager';

// How far each rectangle reaches beyond the screen.
const cacheExRange = 256;
const updateExRange = 600;
const lazyUpdateRange = 2048;

/** Keeps the camera on its target inside the map, and tells the culling what is near. */
export class BattleCamera {
  readonly visibleRect = new Rect();
  /** Actors in here are shown. */
  readonly cacheResRect = new Rect();
  readonly updateRect = new Rect();
  readonly lazyUpdateRect = new Rect();

  /** Without one the camera stays where it is. */
  cameraFollowTarget: Actor | null = null;
  /** Somebody else moves the camera, without bounds. */
  bInManualCamera = false;
  private readonly bounded = new Vec2();

  constructor(
    private readonly camera: Camera,
    private readonly mapRect: Rect,
  ) {}

  updateCamera(): void {
    const { node } = this.camera;
    const target = this.bInManualCamera ? undefined : this.cameraFollowTarget?.position;
    if (target) {
      const { x, y } = this.keepInBounds(target, this.bounded);
      node.setPosition(x, y);
    }
    this.updateCameraRect(target ?? node);
  }

  /** The nearest place from which the camera sees nothing beyond the map. */
  keepInBounds({ x, y }: Point, out = new Vec2()): Vec2 {
    const cameraMinX = this.mapRect.xMin + ViewManager.fullWidth / 2;
    const cameraMaxX = this.mapRect.xMax - ViewManager.fullWidth / 2;
    const cameraMinY = this.mapRect.yMin + ViewManager.fullHeight / 2;
    const cameraMaxY = this.mapRect.yMax - ViewManager.fullHeight / 2;
    return out.set(Tools.clamp(x, cameraMinX, cameraMaxX), Tools.clamp(y, cameraMinY, cameraMaxY));
  }

  private updateCameraRect(centre: Point): void {
    this.surround(this.visibleRect, centre, 0);
    this.surround(this.cacheResRect, centre, cacheExRange);
    this.surround(this.updateRect, centre, updateExRange);
    this.surround(this.lazyUpdateRect, centre, lazyUpdateRange);
  }

  /** At the map's edge the camera lags behind its target. What it shows from there must not be culled either. */
  private surround(rect: Rect, centre: Point, range: number): void {
    const { node } = this.camera;
    const halfWidth = ViewManager.fullWidth / 2;
    const halfHeight = ViewManager.fullHeight / 2;
    const left = Math.min(centre.x - range, node.x) - halfWidth;
    const right = Math.max(centre.x + range, node.x) + halfWidth;
    const bottom = Math.min(centre.y - range, node.y) - halfHeight;
    const top = Math.max(centre.y + range, node.y) + halfHeight;
    rect.set(left, bottom, right - left, top - bottom);
  }
}
