import { Rect } from '@/engine/math/Rect';
import { clamp } from '@/engine/math/scalar';
import { Vec2 } from '@/engine/math/Vec2';
import { Vec3 } from '@/engine/math/Vec3';
import type { Node } from '@/engine/Node';
import type { ActorResNode } from './ActorResNode';
import type { Point } from './Point';
import { BTTree } from './tree/BTTree';

/**
 * Where and how an actor is. It keeps all of that itself, so that it moves and thinks without being shown,
 * and writes it through to its display node while it has one.
 */
export abstract class ActorTransform extends BTTree {
  /** The bounds as they were last worked out. Culling reads these. */
  readonly rect = new Rect();
  /** How far beside his place he is drawn. Nothing but what is seen goes by it. */
  readonly aside = new Vec2();
  /** The size of the x scale that `forward` writes. */
  actorScale = 1;

  protected displayNode: ActorResNode | null = null;
  private isDirty = true;
  private readonly ownPosition = new Vec3();
  private readonly ownScale = new Vec3(1, 1, 1);
  private readonly own = {
    anchorX: 0.5,
    anchorY: 0.5,
    width: 10,
    height: 10,
    angle: 0,
    opacity: 255,
    opacityScale: 1,
    zIndex: 0,
    active: false,
    protectedActive: true,
  };

  get resNode(): ActorResNode | null {
    return this.displayNode;
  }

  /** The actor's own vector: clone it to keep it. Moves that were made on a shown node are in it. */
  get position(): Readonly<Vec3> {
    const node = this.displayNode;
    if (node?.parent) this.place(node.x, node.y);
    return this.ownPosition;
  }

  set position(value: Point) {
    this.setPosition(value.x, value.y);
  }

  get positionV2(): Readonly<Vec3> {
    return this.position;
  }

  set positionV2(value: Point) {
    this.position = value;
  }

  get x(): number {
    return this.position.x;
  }

  set x(value: number) {
    this.setPosition(value, this.y);
  }

  get y(): number {
    return this.position.y;
  }

  set y(value: number) {
    this.setPosition(this.x, value);
  }

  setPosition(x: number, y: number): void {
    this.place(x, y);
    this.displayNode?.setPosition(x, y);
  }

  get scale(): Readonly<Vec3> {
    return this.displayNode?.scale ?? this.ownScale;
  }

  set scale(value: Point) {
    this.setScale(value.x, value.y);
  }

  get scaleX(): number {
    return this.scale.x;
  }

  set scaleX(value: number) {
    this.setScale(value, this.scaleY);
  }

  get scaleY(): number {
    return this.scale.y;
  }

  set scaleY(value: number) {
    this.setScale(this.scaleX, value);
  }

  setScale(x: number, y: number): void {
    if (x === this.scaleX && y === this.scaleY) return;

    this.ownScale.set(x, y);
    this.displayNode?.setScale(x, y);
    this.setDirty();
  }

  /** 1 when facing right, else -1. Any number of that sign turns the actor; 0 leaves it. */
  get forward(): number {
    return this.scaleX > 0 ? 1 : -1;
  }

  set forward(value: number) {
    if (value > 0) this.scaleX = this.actorScale;
    else if (value < 0) this.scaleX = -this.actorScale;
  }

  get anchorX(): number {
    return (this.displayNode ?? this.own).anchorX;
  }

  set anchorX(value: number) {
    this.setAnchorPoint(value, this.anchorY);
  }

  get anchorY(): number {
    return (this.displayNode ?? this.own).anchorY;
  }

  set anchorY(value: number) {
    this.setAnchorPoint(this.anchorX, value);
  }

  setAnchorPoint(x: number, y: number): void {
    if (x === this.anchorX && y === this.anchorY) return;

    this.own.anchorX = x;
    this.own.anchorY = y;
    this.displayNode?.setAnchorPoint(x, y);
    this.setDirty();
  }

  get width(): number {
    return (this.displayNode ?? this.own).width;
  }

  set width(value: number) {
    this.setContentSize(value, this.height);
  }

  get height(): number {
    return (this.displayNode ?? this.own).height;
  }

  set height(value: number) {
    this.setContentSize(this.width, value);
  }

  setContentSize(width: number, height: number): void {
    if (width === this.width && height === this.height) return;

    this.own.width = width;
    this.own.height = height;
    this.displayNode?.setContentSize(width, height);
    this.setDirty();
  }

  get angle(): number {
    return this.own.angle;
  }

  set angle(value: number) {
    if (value === this.own.angle) return;

    this.own.angle = value;
    if (this.displayNode) this.displayNode.angle = value;
    this.setDirty();
  }

  get opacity(): number {
    return this.own.opacity;
  }

  set opacity(value: number) {
    this.own.opacity = clamp(value, 0, 255);
    this.showOpacity();
  }

  get opacityScale(): number {
    return this.own.opacityScale;
  }

  set opacityScale(value: number) {
    this.own.opacityScale = value;
    this.showOpacity();
  }

  get zIndex(): number {
    return this.own.zIndex;
  }

  set zIndex(value: number) {
    this.own.zIndex = Math.floor(value);
    if (this.displayNode) this.displayNode.zIndex = this.own.zIndex;
  }

  /** Set by the culling. Content is borrowed when the actor becomes active, and given back when it stops being so. */
  get active(): boolean {
    return this.own.active;
  }

  set active(value: boolean) {
    if (value === this.own.active) return;

    this.own.active = value;
    this.showOrHide();
  }

  /** A second switch, which the culling leaves alone. */
  get protectedActive(): boolean {
    return this.own.protectedActive;
  }

  set protectedActive(value: boolean) {
    this.own.protectedActive = value;
    this.showOrHide();
  }

  get realActive(): boolean {
    return this.own.active && this.own.protectedActive;
  }

  /** The bounds as they are now. */
  get runTimeRect(): Rect {
    if (this.isDirty) this.calcRect();
    return this.rect;
  }

  isRectChanged(): boolean {
    return this.isDirty;
  }

  setDirty(): void {
    this.isDirty = true;
  }

  /** The angle plays no part in the bounds. */
  calcRect(): void {
    const { x, y } = this.position;
    const width = this.width * Math.abs(this.scaleX);
    const height = this.height * Math.abs(this.scaleY);
    this.rect.set(x - this.anchorX * width, y - this.anchorY * height, width, height);
    this.isDirty = false;
  }

  syncResNodeAttri2Actor(node: Node): void {
    this.position = node.position;
    this.scale = node.scale;
    this.opacity = node.opacity;
    this.angle = node.angle;
    this.setAnchorPoint(node.anchorX, node.anchorY);
    this.setContentSize(node.width, node.height);
  }

  /** Writes everything to a new node. Showing it comes last, since that installs its content. */
  protected bindDisplayNode(node: ActorResNode): void {
    this.displayNode = node;
    node.position = this.ownPosition;
    node.paintShift = this.aside;
    node.scale = this.ownScale;
    node.angle = this.own.angle;
    node.setAnchorPoint(this.own.anchorX, this.own.anchorY);
    node.setContentSize(this.own.width, this.own.height);
    this.showOpacity();
    this.showOrHide();
  }

  private place(x: number, y: number): void {
    if (x === this.ownPosition.x && y === this.ownPosition.y) return;

    this.ownPosition.set(x, y);
    this.setDirty();
  }

  private showOpacity(): void {
    if (this.displayNode) this.displayNode.opacity = this.own.opacity * this.own.opacityScale;
  }

  private showOrHide(): void {
    if (this.displayNode) this.displayNode.active = this.realActive;
  }
}
