import type { Painter } from '../draw/Painter';
import { Matrix } from '../math/Matrix';
import type { SpriteFrame } from '../resources/SpriteFrame';

export interface Pivot {
  pivotX: number;
  pivotY: number;
}

const placement = new Matrix();

/** Paints a picture with its pivot where `place` says. Figures and effects have y down; here it is turned up. */
export function placePicture(painter: Painter, frame: SpriteFrame, place: Matrix, { pivotX, pivotY }: Pivot): void {
  const { a, b, c, d, tx, ty } = place;
  painter.picture(frame, placement.set(a, -b, c, -d, tx - a * pivotX - c * pivotY, b * pivotX + d * pivotY - ty));
}
