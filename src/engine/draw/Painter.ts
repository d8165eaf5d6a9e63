import type { Color } from '../math/Color';
import type { Matrix } from '../math/Matrix';
import type { Rect } from '../math/Rect';
import type { Node } from '../Node';
import type { SpriteFrame } from '../resources/SpriteFrame';

/** How all that a component draws is coloured. */
export interface Look {
  color: Color;
  overlay: Color;
  grayed: boolean;
  additive: boolean;
}

/** A font at a size. */
export interface Face {
  /** The same for equal faces. */
  key: string;
  family: string;
  size: number;
  bold: boolean;
  italic: boolean;
}

/** The edge of the screen towards which a fill grows clear. It costs less than a picture of the same. */
export type Fade = 'top' | 'bottom';

/** A filled or stroked outline, as x, y, x, y… */
export interface Shape {
  points: number[];
  closed: boolean;
  /** 0 fills it. */
  lineWidth: number;
  color: Color;
  fadesTo?: Fade;
}

/** Flat colours that never change, such as a ground. */
export interface Painting {
  background: Color;
  /** Filled outlines, from back to front. */
  patches: Pick<Shape, 'points' | 'color'>[];
}

/** What components draw with, in the space of their node: y is up. Pictures keep their own y, which is down. */
export interface Painter {
  /** Moves into the space of a child, until `leave`. Answers false when no camera shows it. */
  enter(child: Node): boolean;
  /** The same for a node anywhere in the tree. */
  jumpTo(node: Node): boolean;
  leave(): void;
  /** Fills no pixel outside an area of the screen from now on; with null, any again. */
  confineTo(area: Readonly<Rect> | null): void;
  /** Cuts all that follows to a rectangle of the present space, until `popClip`. */
  pushClip(area: Rect, radius: number, inverted: boolean): void;
  popClip(): void;
  setLook(look: Look): void;
  /** Multiplies the look's colour, until the next tint or look. `alpha` is from 0 to 1. */
  setTint(rgb: number, alpha: number): void;
  /** Tells that the next picture hides all behind an area, so that nothing need be filled there. */
  cover(area: Readonly<Rect>): void;
  /** `placement` leads from the picture's drawing units to the node's space. `part` leaves the rest out. */
  picture(frame: SpriteFrame, placement: Matrix, part?: Rect): void;
  /** `spots` are the vertices' places in the picture, in drawing units. The arrays may be reused at once. */
  triangles(frame: SpriteFrame, positions: ArrayLike<number>, spots: ArrayLike<number>, indices: number[]): void;
  /** The first `count` points of an outline with smooth edges. The first point must see all others. */
  fan(frame: SpriteFrame, positions: ArrayLike<number>, spots: ArrayLike<number>, count: number): void;
  rectangle(x: number, y: number, width: number, height: number): void;
  /** One character with its baseline's start at x, y; with an `outline`, its thickened silhouette. */
  glyph(face: Face, codePoint: number, x: number, y: number, outline: number): void;
  /** Shapes and paintings are worked out once and remembered: never change one. */
  shape(shape: Shape): void;
  /** Fills an area with a painting, for the price of one picture. It can't be turned, and a zoom draws it anew. */
  painting(painting: Painting, area: Rect): void;
}
