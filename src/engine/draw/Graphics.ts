/*
 * Records vector shapes once and replays them at each drawing. Path commands gather outlines in
 * `path`; `fill` and `stroke` turn these into entries of `shapes` with the colour, width and fade
 * set at that moment, so assigning those fields later affects only later shapes. `paint` hands the
 * entries over in the order they were made, until `clear` empties the list.
 */
import { Color } from '../math/Color';
import type { Fade, Painter, Shape } from './Painter';
import { Renderer } from './Renderer';

const QUARTER = Math.PI / 2;

/** Vector drawing. Build a path, then `fill` or `stroke` it or both; the next command begins a new one. */
export class Graphics extends Renderer {
  lineWidth = 1;
  strokeColor = Color.BLACK;
  fillColor = Color.WHITE;
  fadesTo: Fade | undefined;
  private shapes: Shape[] = [];
  private path: { points: number[]; closed: boolean }[] = [];
  private pathIsUsed = false;

  moveTo(x: number, y: number): void {
    this.begin().push(x, y);
  }

  /**
   * Goes on from the last outline, or starts one at this point when there is none or the path was
   * already used.
   */
  lineTo(x: number, y: number): void {
    const open = this.pathIsUsed ? undefined : this.path.at(-1)?.points;
    (open ?? this.begin()).push(x, y);
  }

  close(): void {
    const last = this.path.at(-1);
    if (last) last.closed = true;
  }

  /** From its lower left corner. */
  rect(x: number, y: number, width: number, height: number): void {
    this.begin().push(x, y, x + width, y, x + width, y + height, x, y + height);
    this.close();
  }

  roundRect(x: number, y: number, width: number, height: number, radius: number): void {
    // Keeps the corners from overlapping: a 100 by 40 rectangle asked for radius 30 gets 20.
    const round = Math.max(0, Math.min(radius, width / 2, height / 2));
    const points = this.begin();
    const corners = [
      [x + width - round, y + height - round],
      [x + round, y + height - round],
      [x + round, y + round],
      [x + width - round, y + round],
    ];
    // Counter-clockwise from the upper right; the gaps between the arcs become the straight sides.
    for (const [index, [cornerX, cornerY]] of corners.entries()) {
      addArc(points, cornerX, cornerY, round, round, index * QUARTER, (index + 1) * QUARTER);
    }
    this.close();
  }

  ellipse(x: number, y: number, radiusX: number, radiusY: number): void {
    addArc(this.begin(), x, y, radiusX, radiusY, 0, 4 * QUARTER);
    this.close();
  }

  circle(x: number, y: number, radius: number): void {
    this.ellipse(x, y, radius, radius);
  }

  /** Radians, counter-clockwise from the right. */
  arc(x: number, y: number, radius: number, from: number, to: number): void {
    addArc(this.begin(), x, y, radius, radius, from, to);
  }

  fill(): void {
    this.usePath(0, this.fillColor);
  }

  stroke(): void {
    if (this.lineWidth > 0) this.usePath(this.lineWidth, this.strokeColor);
  }

  clear(): void {
    this.shapes = [];
    this.path = [];
  }

  protected paint(painter: Painter): void {
    for (const shape of this.shapes) painter.shape(shape);
  }

  private begin(): number[] {
    if (this.pathIsUsed) this.path = [];
    this.pathIsUsed = false;
    const points: number[] = [];
    this.path.push({ points, closed: false });
    return points;
  }

  private usePath(lineWidth: number, color: Color): void {
    // Makes the next command begin new arrays, so the points now shared with the shapes stay
    // unchanged. It comes before the colour check, so a transparent fill uses up the path too.
    this.pathIsUsed = true;
    if (color.a === 0) return;
    for (const { points, closed } of this.path)
      this.shapes.push({ points, closed, lineWidth, color, fadesTo: this.fadesTo });
  }
}

function addArc(points: number[], x: number, y: number, radiusX: number, radiusY: number, from: number, to: number) {
  // Larger radii get more pieces: a quarter at radius 16 gives 1.57 × 4 = 6.28, so 7 pieces and 8
  // points, both ends included.
  const pieces = Math.max(1, Math.ceil(Math.abs(to - from) * Math.sqrt(Math.max(radiusX, radiusY, 0))));
  for (let piece = 0; piece <= pieces; piece++) {
    const angle = from + ((to - from) * piece) / pieces;
    points.push(x + radiusX * Math.cos(angle), y + radiusY * Math.sin(angle));
  }
}
