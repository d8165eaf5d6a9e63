import type { Actor } from '@/battle/actor/Actor';
import type { Camera } from '@/engine/Camera';
import type { Point } from '@/engine/math/Vec2';
import type { UiObject } from '@/toolkit/objects/UiObject';

/** Puts a widget where the camera shows an actor, moved `right` and `up`. Its parent's origin is the screen's middle. */
export function placeOver(widget: UiObject, actor: Actor, camera: Camera, right: number, up: number): void {
  // The camera stands beside the map's root, so both count from the same origin.
  const { x, y }: Point = actor.resNode ?? actor;
  const { aside } = actor;
  widget.setPosition(x + aside.x - camera.node.x + right, camera.node.y - y - aside.y - up);
}
