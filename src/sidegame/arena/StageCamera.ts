/*
 * Moves its own node after a target and changes the camera's orthoHeight over time, both from
 * update and both only while StageConfig.isGameRunning holds. One zoom is kept at a time: a new
 * tweenOrthoHeightTo replaces the running one, whose onComplete is then not called.
 */
import { Camera } from '@/engine/Camera';
import { Component } from '@/engine/Component';
import { lerp } from '@/engine/math/scalar';
import { Vec3 } from '@/engine/math/Vec3';
import type { Node } from '@/engine/Node';
import { easing } from '@/engine/tween/easing';
import { StageConfig } from '@/sidegame/StageConfig';

/** The share of the way to its target that the camera goes in a frame. */
const FOLLOW_SHARE = 0.1;

interface Zoom {
  from: number;
  to: number;
  duration: number;
  elapsed: number;
  ease: (share: number) => number;
  onComplete?: () => void;
}

const own = new Vec3();
const aim = new Vec3();

/** Trails the player's hero and zooms. It stands still with the match, which a tween would not. */
export class StageCamera extends Component {
  static instance: StageCamera | null = null;
  static camera: Camera | null = null;

  private target: Node | null = null;
  private zoom: Zoom | null = null;

  override onLoad(): void {
    StageCamera.instance = this;
    StageCamera.camera = this.node.getChildByPath('warp/Camera')?.getComponent(Camera) ?? null;
  }

  override onDestroy(): void {
    StageCamera.instance = null;
    StageCamera.camera = null;
  }

  override update(dt: number): void {
    if (!StageConfig.isGameRunning) return;
    if (this.target) this.follow(this.target);
    if (this.zoom) this.stepZoom(this.zoom, dt);
  }

  followTarget(target: Node): void {
    this.target = target;
  }

  tweenOrthoHeightTo(duration: number, height: number, onComplete?: () => void, ease = easing.sineOut): void {
    const from = StageCamera.camera?.orthoHeight ?? height;
    // A duration of 0 becomes 1 second, so that stepZoom never divides by zero.
    this.zoom = { from, to: height, duration: duration || 1, elapsed: 0, ease, onComplete };
  }

  private follow(target: Node): void {
    this.node.getWorldPosition(own);
    target.getWorldPosition(aim);
    // The gap shrinks by a tenth in each frame, whatever its length: 100 units become 90, then 81.
    this.node.setWorldPosition(lerp(own.x, aim.x, FOLLOW_SHARE), lerp(own.y, aim.y, FOLLOW_SHARE));
  }

  private stepZoom(zoom: Zoom, dt: number): void {
    zoom.elapsed += dt;
    const share = Math.min(1, zoom.elapsed / zoom.duration);
    if (StageCamera.camera) StageCamera.camera.orthoHeight = lerp(zoom.from, zoom.to, zoom.ease(share));
    if (share < 1) return;
    // Cleared before the callback, so that onComplete may start the next zoom without having it
    // wiped here.
    this.zoom = null;
    zoom.onComplete?.();
  }
}
