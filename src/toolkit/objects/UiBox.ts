import { Rect } from '@/engine/math/Rect';
import { clamp, toRadians } from '@/engine/math/scalar';
import { Vec2 } from '@/engine/math/Vec2';
import { Node } from '@/engine/Node';
import type { UiComponent } from '../components/UiComponent';
import type { RelationData } from '../packageData';
import type { Relation } from './Relation';

const CHANGES: Record<RelationData['moves'], number> = { x: 1, y: 2, width: 4, height: 8 };
const corner = new Vec2();

/**
 * The geometry of a UI object: design units in its parent, y down, degrees clockwise. Its node sits on the pivot.
 * Its own coordinates begin at its upper left corner, or at the pivot when that is its anchor.
 */
export abstract class UiBox {
  readonly node = new Node();
  abstract readonly parent: UiComponent | undefined;
  minWidth = 0;
  minHeight = 0;
  /** 0 is no limit. */
  maxWidth = 0;
  maxHeight = 0;
  /** The size that the layout reckons with. */
  designWidth = 0;
  designHeight = 0;

  #x = 0;
  #y = 0;
  #width = 0;
  #height = 0;
  /** The size asked for, before the limits: relations add to this one. */
  #wantedWidth = 0;
  #wantedHeight = 0;
  #pivotX = 0;
  #pivotY = 0;
  #pivotAsAnchor = false;
  readonly #followers: Relation[] = [];
  /** The properties whose change is being passed on to followers, as bits. */
  #changing = 0;

  constructor() {
    this.node.setAnchorPoint(0, 1);
  }

  get x(): number {
    return this.#x;
  }

  set x(x: number) {
    this.setPosition(x, this.#y);
  }

  get y(): number {
    return this.#y;
  }

  set y(y: number) {
    this.setPosition(this.#x, y);
  }

  setPosition(x: number, y: number): void {
    const changes = (x === this.#x ? 0 : CHANGES.x) | (y === this.#y ? 0 : CHANGES.y);
    if (changes === 0) return;
    this.#x = x;
    this.#y = y;
    this.placeNode();
    this.#tellFollowers(changes);
    this.reportMoved();
  }

  /** Places the upper left corner, wherever the anchor is. */
  setCorner(left: number, top: number): void {
    this.setPosition(left + this.anchorX * this.#width, top + this.anchorY * this.#height);
  }

  get width(): number {
    return this.#width;
  }

  set width(width: number) {
    this.setSize(width, this.#wantedHeight);
  }

  get height(): number {
    return this.#height;
  }

  set height(height: number) {
    this.setSize(this.#wantedWidth, height);
  }

  setSize(wantedWidth: number, wantedHeight: number): void {
    this.#wantedWidth = wantedWidth;
    this.#wantedHeight = wantedHeight;
    const width = clamp(wantedWidth, this.minWidth, this.maxWidth || Number.POSITIVE_INFINITY);
    const height = clamp(wantedHeight, this.minHeight, this.maxHeight || Number.POSITIVE_INFINITY);
    const changes = (width === this.#width ? 0 : CHANGES.width) | (height === this.#height ? 0 : CHANGES.height);
    if (changes === 0) return;
    this.#width = width;
    this.#height = height;
    this.node.setContentSize(width, height);
    this.placeNode();
    this.#tellFollowers(changes);
    this.handleSizeChanged();
    this.reportResized();
  }

  get scaleX(): number {
    return this.node.scaleX;
  }

  set scaleX(scale: number) {
    this.node.scaleX = scale;
  }

  get scaleY(): number {
    return this.node.scaleY;
  }

  set scaleY(scale: number) {
    this.node.scaleY = scale;
  }

  setScale(x: number, y = x): void {
    this.node.setScale(x, y);
  }

  get rotation(): number {
    return 0 - this.node.angle;
  }

  set rotation(degrees: number) {
    this.node.angle = -degrees;
  }

  get pivotX(): number {
    return this.#pivotX;
  }

  get pivotY(): number {
    return this.#pivotY;
  }

  get pivotAsAnchor(): boolean {
    return this.#pivotAsAnchor;
  }

  /** The point that `x` and `y` place, as shares of the size. */
  get anchorX(): number {
    return this.#pivotAsAnchor ? this.#pivotX : 0;
  }

  get anchorY(): number {
    return this.#pivotAsAnchor ? this.#pivotY : 0;
  }

  setPivot(x: number, y: number, asAnchor = false): void {
    this.#pivotX = x;
    this.#pivotY = y;
    this.#pivotAsAnchor = asAnchor;
    this.node.setAnchorPoint(x, 1 - y);
    this.placeNode();
    this.handleAnchorChanged();
  }

  localToGlobal(x = 0, y = 0, out = new Vec2()): Vec2 {
    out.set(x + this.anchorX * this.#width, y + this.anchorY * this.#height);
    this.boxToGlobal(out);
    return out;
  }

  globalToLocal(x: number, y: number, out = new Vec2()): Vec2 {
    this.globalToBox(out.set(x, y));
    return out.set(out.x - this.anchorX * this.#width, out.y - this.anchorY * this.#height);
  }

  /** By its two opposite corners: a mirrored object gives a negative size. */
  localToGlobalRect(x: number, y: number, width: number, height: number, out = new Rect()): Rect {
    const { x: left, y: top } = this.localToGlobal(x, y, corner);
    const { x: right, y: bottom } = this.localToGlobal(x + width, y + height, corner);
    return out.set(left, top, right - left, bottom - top);
  }

  addFollower(relation: Relation): void {
    this.#followers.push(relation);
  }

  /** For relations. A change that comes back round to its source ends there. */
  shift(property: RelationData['moves'], change: number): void {
    if (this.#changing & CHANGES[property]) return;
    if (property === 'width') this.width = this.#wantedWidth + change;
    else if (property === 'height') this.height = this.#wantedHeight + change;
    else this[property] += change;
  }

  protected abstract reportMoved(): void;

  protected abstract reportResized(): void;

  protected handleSizeChanged(): void {}

  protected handleAnchorChanged(): void {}

  protected placeNode(): void {
    this.node.setPosition(this.#pivotInParentX, -this.#pivotInParentY);
  }

  /** Turns a point among the parent's children into one measured from this object's upper left corner. */
  protected parentToBox(point: Vec2): void {
    point.set(point.x - this.#pivotInParentX, point.y - this.#pivotInParentY);
    if (this.node.angle !== 0) point.rotate(toRadians(-this.rotation));
    point.set(point.x / this.scaleX + this.#pivotX * this.#width, point.y / this.scaleY + this.#pivotY * this.#height);
  }

  private globalToBox(point: Vec2): void {
    const { parent } = this;
    if (parent) {
      parent.globalToBox(point);
      point.set(point.x + parent.scrollX, point.y + parent.scrollY);
    }
    this.parentToBox(point);
  }

  private boxToGlobal(point: Vec2): void {
    const { parent } = this;
    point.x = (point.x - this.#pivotX * this.#width) * this.scaleX;
    point.y = (point.y - this.#pivotY * this.#height) * this.scaleY;
    if (this.node.angle !== 0) point.rotate(toRadians(this.rotation));
    point.set(point.x + this.#pivotInParentX, point.y + this.#pivotInParentY);
    parent?.boxToGlobal(point.set(point.x - parent.scrollX, point.y - parent.scrollY));
  }

  get #pivotInParentX(): number {
    return this.#x + (this.#pivotX - this.anchorX) * this.#width;
  }

  get #pivotInParentY(): number {
    return this.#y + (this.#pivotY - this.anchorY) * this.#height;
  }

  #tellFollowers(changes: number): void {
    const before = this.#changing;
    this.#changing |= changes;
    for (const relation of this.#followers) relation.follow();
    this.#changing = before;
  }
}
