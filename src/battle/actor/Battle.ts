import type { Actor } from './Actor';
import type { Point } from './Point';

/** What every actor may ask of the battle it is in. */
export interface Battle {
  /** The battle speed. Frame times have it in them already; animations and tweens do not. */
  readonly timeScale: number;
  /** The points of a walk, the start among them; none when there is no way. */
  findPath(from: Point, to: Point): readonly Point[] | null | undefined;
  getPathPointData(name: string): Point | undefined;
  unmapActor(actor: Actor): void;
}
