/*
 * Gives the perform system its access to a running battle: camera, effects, dialogues and plot
 * methods. Most of it passes straight through to the battle or its view. What it keeps itself is
 * the running shake and the camera's position before a move. The battle calls `shakeCamera` in
 * each late update, right after the view has placed the camera.
 */
import type { Actor } from '@/battle/actor/Actor';
import type { EffectParam } from '@/battle/actor/effects/EffectParam';
import type { Point } from '@/battle/actor/Point';
import type { DitheringInfo, PerformStage } from '@/battle/actor/perform/PerformStage';
import type { Camera } from '@/engine/Camera';
import { Vec2 } from '@/engine/math/Vec2';
import type { Node } from '@/engine/Node';
import { tween } from '@/engine/tween/Tween';
import { Timer } from '@/foundation/Timer';
import { Tools } from '@/foundation/Tools';
import { ViewManager } from '@/ui/ViewManager';
import { NpcDialogue } from './fixtures/NpcDialogue';
import type { GameController } from './GameController';

interface Shake {
  info: DitheringInfo;
  /**
   * Counts the new offsets still to be drawn, not frames.
   */
  joltsLeft: number;
  /** On the battle's clock. */
  nextTime: number;
  offset: Vec2;
}

/** A battle as the director of cutscenes sees it. */
export class Cutscenes implements PerformStage {
  /**
   * Set by the first camera move and not cleared in this class.
   */
  cameraOldPos: Point | null = null;
  private shake: Shake | null = null;

  constructor(private readonly battle: GameController) {}

  get root(): Node {
    return this.battle.root;
  }

  get camera(): Camera {
    return this.battle.camera;
  }

  get bInManualCamera(): boolean {
    return this.battle.bInManualCamera;
  }

  set bInManualCamera(bManual: boolean) {
    this.battle.bInManualCamera = bManual;
  }

  get cameraFollowTarget(): Actor | null {
    return this.battle.view.cameraFollowTarget;
  }

  set cameraFollowTarget(target: Actor | null) {
    this.battle.view.cameraFollowTarget = target;
  }

  get ditheringInfo(): DitheringInfo | null {
    return this.shake?.info ?? null;
  }

  set ditheringInfo(info: DitheringInfo | null) {
    // A new shake replaces a running one, and null stops it. With `nextTime` at 0 the first jolt
    // comes as soon as the battle's clock has passed 0.
    this.shake = info && { info, joltsLeft: info.count, nextTime: 0, offset: new Vec2() };
  }

  /** Jolts a camera that has just been put back on its target: `count` times, `interval` battle seconds apart. */
  shakeCamera(): void {
    const { shake } = this;
    const now = this.battle._curTime_;
    if (!shake) return;

    const { info, offset } = shake;
    // Between two jolts the last offset is applied again in each frame, because the camera has
    // been put back meanwhile. With a count of 4 and an interval of 0.03, four offsets are drawn
    // and each holds for about 0.03 seconds. The next time that falls due ends the shake.
    if (now > shake.nextTime) {
      if (shake.joltsLeft <= 0) {
        this.shake = null;
        return;
      }
      shake.joltsLeft -= 1;
      shake.nextTime = now + info.interval;
      offset.set(Tools.random(-info.rangeX, info.rangeX), Tools.random(-info.rangeY, info.rangeY));
    }
    const { node } = this.camera;
    // Here nothing has put the camera back, and an offset added in every frame would make it
    // drift. The jolts are still counted down.
    if (this.bInManualCamera || !this.cameraFollowTarget) return;
    const { x, y } = this.battle.view.keepInBounds({ x: node.x + offset.x, y: node.y + offset.y });
    node.setPosition(x, y);
  }

  getPathPointData(name: string): Point | undefined {
    return this.battle.getPathPointData(name);
  }

  addEffect(param: EffectParam): Actor {
    return this.battle.addEffect(param);
  }

  moveCameraToPoint(point: Point, seconds: number, onArrived: () => void): void {
    const { node } = this.camera;
    const { x, y } = this.battle.view.keepInBounds(point);
    // Only the first of several moves stores the position, so a chain of them still remembers
    // where the camera stood at the outset.
    this.cameraOldPos ??= { x: node.x, y: node.y };
    tween(node).to(seconds, { x, y }, { easing: 'sineOut' }).call(onArrived).start();
  }

  /** A camera's height is that of the whole screen, the border included. */
  convertRoomRatioToOrthoHeight(ratio: number): number {
    // A ratio of 2 shows half the height: for a full height of 1000 the result is 1000 / 2 / 2 =
    // 250.
    return ViewManager.fullHeight / 2 / ratio;
  }

  addNpcDialogue(actor: Actor, offset: Point, text: string, life = -1): void {
    this.battle.show(this.battle.adopt(new NpcDialogue(actor, offset, text, life)), false);
  }

  fadeOutNpc(actor: Actor, seconds: number, onFaded: () => void): void {
    tween(actor).to(seconds, { opacity: 1 }).call(onFaded).start();
  }

  /** Calls the battle's method of that name, if it has one. */
  triggerPlotFunc(name: string, delay: number, onDone: () => void): void {
    // The name is known only at run time, so the value is `unknown` until the check below has
    // shown it to be a function. Read off in this way it has lost its object, hence `call` with
    // the battle.
    const plot: unknown = Reflect.get(this.battle, name);
    if (typeof plot !== 'function') return;

    // Without a delay the method runs within this call, and not by way of the timer.
    if (delay === 0) plot.call(this.battle, onDone);
    else Timer.callLater(delay, () => plot.call(this.battle, onDone), this.root);
  }
}
