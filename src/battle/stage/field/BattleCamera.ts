import type { Actor } from '@/battle/actor/Actor';
import type { Point } from '@/battle/actor/Point';
import type { Camera } from '@/engine/Camera';
import { Rect } from '@/engine/math/Rect';
import { Vec2 } from '@/engine/math/Vec2';
import { Tools } from '@/foundation/Tools';
import { ViewManager } from '@/ui/ViewManager';

// How far each rectangle reaches beyond the view.
const cacheExRange = 256;
const updateExRange = 600;
const lazyUpdateRange = 2048;

/** The middle of a view of that `span` between two edges. Where they are too close for it, it lies midway. */
function keepBetween(middle: number, low: number, high: number, span: number): number {
  return high - low > span ? Tools.clamp(middle, low + span / 2, high - span / 2) : (low + high) / 2;
}

/**
 * Keeps the camera on its target inside the map, and tells the culling what is near.
 * The view is the design area: whatever a window has beyond that lies under the screen's border.
 */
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

  /** The nearest place from which the player sees nothing beyond the map. */
  keepInBounds({ x, y }: Point, out = new Vec2()): Vec2 {
    const { xMin, xMax, yMin, yMax } = this.mapRect;
    return out.set(keepBetween(x, xMin, xMax, ViewManager.width), keepBetween(y, yMin, yMax, ViewManager.height));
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
    const halfWidth = ViewManager.width / 2;
    const halfHeight = ViewManager.height / 2;
    const left = Math.min(centre.x - range, node.x) - halfWidth;
    const right = Math.max(centre.x + range, node.x) + halfWidth;
    const bottom = Math.min(centre.y - range, node.y) - halfHeight;
    const top = Math.max(centre.y + range, node.y) + halfHeight;
    rect.set(left, bottom, right - left, top - bottom);
  }
}
