/*
 * Draws one shape into the object's node and redraws it whole when its shape, colour, size or
 * pivot changes. The draw methods and the layout setup store their settings and pass through
 * `#draw`, whose last step, setting the fill colour, starts `updateGraph`. That method clears the
 * old drawing, stops when there is no shape or no area, and otherwise has `#trace` lay the path
 * before filling and stroking it. Polygon corners are kept with y down from the upper left corner,
 * while paths are laid with y up from the pivot.
 */
import { Graphics } from '@/engine/draw/Graphics';
import { Color } from '@/engine/math/Color';
import { toRadians } from '@/engine/math/scalar';
import { type ColorLike, hexOf, toColor } from '../colors';
import type { GraphData, Values } from '../packageData';
import { containsPoint, piecesAround } from './polygons';
import { UiObject } from './UiObject';

export const GraphShape = { none: 0, rect: 1, ellipse: 2, polygon: 3, regularPolygon: 4 } as const;

/** A rectangle, ellipse or polygon with an outline and a fill. */
export class GGraph extends UiObject {
  readonly #graphics = this.node.addComponent(Graphics);
  #type: number = GraphShape.none;
  #lineSize = 1;
  #lineColor = Color.BLACK;
  #fillColor = Color.WHITE;
  #radius = 0;
  #sides = 0;
  #startAngle = 0;
  #points: readonly number[] = [];
  #distances: readonly number[] | undefined;
  #hole: UiObject | undefined;
  #drawn = false;

  get type(): number {
    return this.#type;
  }

  get isDrawn(): boolean {
    return this.#drawn;
  }

  /** The corners of a polygon: x0, y0, x1, y1 and so on. */
  get points(): readonly number[] {
    return this.#points;
  }

  get color(): Color {
    return this.#fillColor;
  }

  set color(color: ColorLike) {
    this.#fillColor = toColor(color);
    this.updateGraph();
  }

  /** Of each corner of a regular polygon: how far out it lies, as a share of the radius. */
  get distances(): readonly number[] | undefined {
    return this.#distances;
  }

  set distances(distances: readonly number[] | undefined) {
    this.#distances = distances;
    if (this.#type === GraphShape.regularPolygon) this.updateGraph();
  }

  /** The first of `radii` rounds all corners. */
  drawRect(lineSize: number, lineColor: ColorLike, fillColor: ColorLike, radii?: readonly number[]): void {
    this.#radius = radii?.[0] ?? 0;
    this.#draw(GraphShape.rect, lineSize, lineColor, fillColor);
  }

  drawEllipse(lineSize: number, lineColor: ColorLike, fillColor: ColorLike): void {
    this.#draw(GraphShape.ellipse, lineSize, lineColor, fillColor);
  }

  drawPolygon(lineSize: number, lineColor: ColorLike, fillColor: ColorLike, points: readonly number[]): void {
    // The array is kept, not copied, so `points` hands back the caller's own and a later redraw
    // reads it again.
    this.#points = points;
    this.#draw(GraphShape.polygon, lineSize, lineColor, fillColor);
  }

  drawRegularPolygon(
    lineSize: number,
    lineColor: ColorLike,
    fillColor: ColorLike,
    sides: number,
    startAngle = 0,
    distances?: readonly number[],
  ): void {
    this.#sides = sides;
    this.#startAngle = startAngle;
    this.#distances = distances;
    this.#draw(GraphShape.regularPolygon, lineSize, lineColor, fillColor);
  }

  clearGraphics(): void {
    this.#type = GraphShape.none;
    this.updateGraph();
  }

  /** Leaves a sibling's area out of a rectangle, with round corners when that sibling has them. */
  cutOut(hole: UiObject): void {
    // Only a rectangle reads the hole, which then takes precedence over the graph's own corner
    // radius.
    this.#hole = hole;
    this.updateGraph();
  }

  override getProps(): Values {
    return { ...super.getProps(), color: hexOf(this.color) };
  }

  override setProps(values: Values): void {
    super.setProps(values);
    if (values.color !== undefined) this.color = values.color;
  }

  override setup_beforeAdd(data: GraphData): void {
    // Set before the shared setup, so that a layout's own `touchable` still wins.
    this.touchable = false;
    // On a fresh object the type is still none here, so the size and pivot set by this call draw
    // nothing until `#draw` below.
    super.setup_beforeAdd(data);
    this.#graphics.fadesTo = data.fadesTo;
    this.#radius = data.radius ?? 0;
    this.#points = data.points ?? [];
    this.#sides = data.sides ?? 0;
    this.#startAngle = data.startAngle ?? 0;
    this.#distances = data.distances;
    const shape = GraphShape[data.shape ?? 'none'];
    this.#draw(shape, data.lineSize ?? 1, data.lineColor ?? Color.BLACK, data.color ?? Color.WHITE);
  }

  protected override _hitTest(x: number, y: number): UiObject | undefined {
    // Corners and touch are both measured from the upper left corner. The box test still follows,
    // so a part of the polygon outside the box is not hit.
    if (this.#type === GraphShape.polygon && !containsPoint(this.#points, x, y)) return undefined;
    return super._hitTest(x, y);
  }

  protected override handleSizeChanged(): void {
    this.updateGraph();
  }

  protected override handleAnchorChanged(): void {
    this.updateGraph();
  }

  protected override handleGrayedChanged(): void {
    this.#graphics.grayed = this.grayed;
  }

  /** The engine fades a drawing with its node, so a change of `alpha` needs no new one. */
  protected updateGraph(): void {
    const graphics = this.#graphics;
    graphics.clear();
    this.#drawn = this.#type !== GraphShape.none && this.width > 0 && this.height > 0;
    if (!this.#drawn) return;

    // Twice the line size, because `#trace` insets rectangles and ellipses by one line size: a
    // stroke centred on that path reaches out just to the box.
    graphics.lineWidth = this.#lineSize * 2;
    graphics.strokeColor = this.#lineColor;
    graphics.fillColor = this.#fillColor;
    this.#trace();
    if (this.#fillColor.a !== 0) graphics.fill();
    if (this.#lineSize !== 0) graphics.stroke();
  }

  #draw(type: number, lineSize: number, lineColor: ColorLike, fillColor: ColorLike): void {
    this.#type = type;
    this.#lineSize = lineSize;
    this.#lineColor = toColor(lineColor);
    // Goes through the setter, which redraws, so the other fields have to be set first.
    this.color = fillColor;
  }

  #trace(): void {
    const graphics = this.#graphics;
    const inset = this.#lineSize;
    const width = this.width - 2 * inset;
    const height = this.height - 2 * inset;
    // For a box of 100 by 60, line size 2 and the pivot in the middle, `left` is 2 - 50 = -48 and
    // `bottom` is 2 - 30 = -28, with a path of 96 by 56.
    const left = inset - this.pivotX * this.width;
    const bottom = inset + (this.pivotY - 1) * this.height;
    // The corners depend on the size, so each redraw computes them anew, and `points` then returns
    // these.
    if (this.#type === GraphShape.regularPolygon) this.#points = this.#regularPoints();

    if (this.#type === GraphShape.ellipse)
      graphics.ellipse(left + width / 2, bottom + height / 2, width / 2, height / 2);
    else if (this.#type !== GraphShape.rect) this.#tracePolygon(this.#points);
    else if (this.#hole) this.#traceAround(this.#hole);
    else if (this.#radius > 0) graphics.roundRect(left, bottom, width, height, this.#radius);
    else graphics.rect(left, bottom, width, height);
  }

  #traceAround(hole: UiObject): void {
    // Measures the hole from this graph's upper left corner, which needs both to have the same
    // parent. A graph at x 60, 100 wide and anchored in the middle, begins at 10, so a hole that
    // begins at 30 gets 20.
    const x = hole.x - hole.width * hole.anchorX - this.x + this.width * this.anchorX;
    const y = hole.y - hole.height * hole.anchorY - this.y + this.height * this.anchorY;
    const radius = hole instanceof GGraph ? hole.#radius : 0;
    const area = { x, y, width: hole.width, height: hole.height };
    for (const piece of piecesAround(area, radius, this.width, this.height)) this.#tracePolygon(piece);
  }

  #tracePolygon(points: readonly number[]): void {
    const left = -this.pivotX * this.width;
    const top = this.pivotY * this.height;
    for (let index = 0; index + 1 < points.length; index += 2) {
      if (index === 0) this.#graphics.moveTo(left + points[0], top - points[1]);
      else this.#graphics.lineTo(left + points[index], top - points[index + 1]);
    }
    this.#graphics.close();
  }

  #regularPoints(): number[] {
    const radius = Math.min(this.width, this.height) / 2 - this.#lineSize;
    // With y down, angles grow clockwise. Without a line, a box of 100 by 100 with 4 sides from
    // angle 0 gives (100, 50), (50, 100), (0, 50) and (50, 0).
    return Array.from({ length: this.#sides }, (_, corner) => {
      const angle = toRadians(this.#startAngle + (360 * corner) / this.#sides);
      // A corner without a share, or with NaN, lies at the full radius.
      const given = this.#distances?.[corner] ?? 1;
      const distance = radius * (Number.isNaN(given) ? 1 : given);
      return [radius + distance * Math.cos(angle), radius + distance * Math.sin(angle)];
    }).flat();
  }
}
