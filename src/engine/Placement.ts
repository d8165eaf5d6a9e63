/*
 * Holds a node's position, scale, angle, size and anchor relative to its parent and works out
 * world values from them on demand. Reading goes up the chain of parents, multiplying one local
 * matrix after another; writing a world position goes back through the parent's inverse. No world
 * value is stored, so a change to an ancestor shows at the next read, and a read costs more the
 * deeper the node hangs. Of the setters, those for the size also emit an event.
 */
import { Emitter } from './Emitter';
import { Matrix } from './math/Matrix';
import type { Rect } from './math/Rect';
import { type Point, type Size, Vec2 } from './math/Vec2';
import { type Point3, Vec3 } from './math/Vec3';
import type { NodeEvents } from './nodeEvents';
import { screen } from './screen';

/**
 * Shared by all nodes to spare allocations. The content lasts only until the next world query, so
 * methods take their numbers out at once and never hand the matrix on.
 */
const worldMatrix = new Matrix();
/**
 * Holds one ancestor at a time inside `getWorldMatrix`, so it must not be passed there as `out`.
 */
const localMatrix = new Matrix();
const scratch = new Vec3();

/** The geometric half of a node: where it is, how it is turned and how large. y is up, angles are counter-clockwise. */
export abstract class Placement extends Emitter<NodeEvents> {
  /**
   * The same object for the node's whole life: a vector obtained from `position` moves along with
   * the node.
   */
  readonly #position = new Vec3();
  readonly #scale = new Vec3(1, 1, 1);
  #width = 0;
  #height = 0;
  #anchorX = 0.5;
  #anchorY = 0.5;
  /** Degrees. */
  angle = 0;

  /**
   * The loops and recursions below climb by this and end at `null`.
   */
  abstract get parent(): Placement | null;

  get x(): number {
    return this.#position.x;
  }

  set x(value: number) {
    this.#position.x = value;
  }

  get y(): number {
    return this.#position.y;
  }

  set y(value: number) {
    this.#position.y = value;
  }

  get z(): number {
    return this.#position.z;
  }

  set z(value: number) {
    this.#position.z = value;
  }

  /** The node's own vector: clone it to keep it. */
  get position(): Readonly<Vec3> {
    return this.#position;
  }

  set position(value: Point3) {
    this.#position.set(value);
  }

  setPosition(x: number | Point3, y?: number, z?: number): void {
    this.#position.set(x, y, z);
  }

  get scaleX(): number {
    return this.#scale.x;
  }

  set scaleX(value: number) {
    this.#scale.x = value;
  }

  get scaleY(): number {
    return this.#scale.y;
  }

  set scaleY(value: number) {
    this.#scale.y = value;
  }

  get scale(): Readonly<Vec3> {
    return this.#scale;
  }

  set scale(value: Point3) {
    this.#scale.set(value);
  }

  /** One number scales both ways. */
  setScale(x: number | Point3, y = typeof x === 'number' ? x : 1, z?: number): void {
    this.#scale.set(x, y, z);
  }

  get width(): number {
    return this.#width;
  }

  set width(value: number) {
    this.setContentSize(value, this.#height);
  }

  get height(): number {
    return this.#height;
  }

  set height(value: number) {
    this.setContentSize(this.#width, value);
  }

  /**
   * A single number leaves the height at its default of 0; to change one side, use `width` or
   * `height`, which pass the other along.
   */
  setContentSize(width: number | Size, height = 0): void {
    const newWidth = typeof width === 'number' ? width : width.width;
    const newHeight = typeof width === 'number' ? height : width.height;
    // An unchanged size stays silent, which also ends the recursion when a listener sets the same
    // size again.
    if (newWidth === this.#width && newHeight === this.#height) return;
    this.#width = newWidth;
    this.#height = newHeight;
    // Both sides are stored by now, so listeners read the new size.
    this.emit('size-changed');
  }

  /** Where in its rectangle the node's origin lies: 0 at the left, 1 at the right. */
  get anchorX(): number {
    return this.#anchorX;
  }

  set anchorX(value: number) {
    this.#anchorX = value;
  }

  /** 0 at the bottom, 1 at the top. */
  get anchorY(): number {
    return this.#anchorY;
  }

  set anchorY(value: number) {
    this.#anchorY = value;
  }

  setAnchorPoint(x: number, y: number): void {
    this.#anchorX = x;
    this.#anchorY = y;
  }

  /** The node's rectangle in its own space. */
  getLocalRect(out: Rect): Rect {
    // With a size of 100 by 100 and the anchor at 0.5, the corner is at (-50, -50).
    return out.set(-this.#anchorX * this.#width, -this.#anchorY * this.#height, this.#width, this.#height);
  }

  getLocalMatrix(out: Matrix): Matrix {
    return out.compose(this.#position.x, this.#position.y, this.angle, this.#scale.x, this.#scale.y);
  }

  getWorldMatrix(out: Matrix): Matrix {
    this.getLocalMatrix(out);
    // The ancestor is the left factor, so its transform applies after everything below it.
    // Swapping the two would turn and scale a child about the wrong origin.
    for (let above = this.parent; above; above = above.parent) out.multiply(above.getLocalMatrix(localMatrix), out);
    return out;
  }

  get worldPosition(): Vec3 {
    return this.getWorldPosition();
  }

  set worldPosition(value: Point3) {
    this.setWorldPosition(value);
  }

  getWorldPosition(out = new Vec3()): Vec3 {
    // The translation of the world matrix is where the node's own origin ends up. Depth is no part
    // of the matrix and comes from `gz`.
    const { tx, ty } = this.getWorldMatrix(worldMatrix);
    return out.set(tx, ty, this.gz);
  }

  setWorldPosition(x: number | Point3, y?: number, z?: number): void {
    // Filled in beforehand so that a call without z keeps the present depth.
    scratch.z = this.gz;
    this.gz = scratch.set(x, y, z).z;
    // The vector is both input and output. Without a parent, world and local coordinates are the
    // same and it stays as it is.
    this.parent?.convertToNodeSpace(scratch, scratch);
    // Only x and y, because the assignment to `gz` has already stored the depth.
    this.#position.set(scratch.x, scratch.y);
  }

  /** The scales of the node and all above it, multiplied. */
  get worldScale(): Vec3 {
    const scale = this.#scale.clone();
    // Multiplied axis by axis with angles left out; two mirrorings cancel each other. The z scale
    // remains the node's own.
    for (let above = this.parent; above; above = above.parent)
      scale.set(scale.x * above.scaleX, scale.y * above.scaleY);
    return scale;
  }

  /** The world position, counted from the middle of the screen. */
  get gx(): number {
    return this.getWorldMatrix(worldMatrix).tx - screen.visibleSize.width / 2;
  }

  set gx(value: number) {
    // Passing the present world y holds it still. Under a turned parent, both local coordinates
    // may change for this.
    this.setWorldPosition(value + screen.visibleSize.width / 2, this.getWorldMatrix(worldMatrix).ty);
  }

  get gy(): number {
    return this.getWorldMatrix(worldMatrix).ty - screen.visibleSize.height / 2;
  }

  set gy(value: number) {
    this.setWorldPosition(this.getWorldMatrix(worldMatrix).tx, value + screen.visibleSize.height / 2);
  }

  get gz(): number {
    // Depths simply add up, untouched by scale or angle: z 3 under a parent at 2 gives 5.
    return this.#position.z + (this.parent?.gz ?? 0);
  }

  set gz(value: number) {
    this.#position.z = value - (this.parent?.gz ?? 0);
  }

  convertToWorldSpace(point: Point, out = new Vec2()): Vec2 {
    return this.getWorldMatrix(worldMatrix).apply(point, out);
  }

  convertToNodeSpace(worldPoint: Point, out = new Vec2()): Vec2 {
    // `out` may be the point itself, as in `setWorldPosition`.
    return this.getWorldMatrix(worldMatrix).applyInverse(worldPoint, out);
  }

  /** The upright rectangle around the node's own, children left out. */
  getBoundingBoxToWorld(out?: Rect): Rect {
    const width = this.#width;
    const height = this.#height;
    // The same rectangle as in `getLocalRect`, taken through the world matrix. A square of 100
    // turned by 45 degrees needs a box of about 141.
    return this.getWorldMatrix(worldMatrix).bound(-this.#anchorX * width, -this.#anchorY * height, width, height, out);
  }
}
