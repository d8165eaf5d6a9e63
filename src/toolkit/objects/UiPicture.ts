/*
 * Shows a picture on a child node and fits it to the object's box. Setting an address shows a
 * frame that is already loaded, or clears the picture and starts loading. A new frame, size or
 * pivot leads to `#place`, which positions, scales and sizes the child, while `#fill` separately
 * decides how much of the sprite is drawn. During setup the picture is set before the size,
 * because the size may be derived from the frame.
 */
import { Sprite, SpriteType } from '@/engine/draw/Sprite';
import type { Color } from '@/engine/math/Color';
import { clamp } from '@/engine/math/scalar';
import type { Point } from '@/engine/math/Vec2';
import { Node } from '@/engine/Node';
import { resources } from '@/engine/resources/resources';
import { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { resourcePathOf } from '../address';
import { type ColorLike, hexOf, toColor } from '../colors';
import type { FillMethod, PictureData, Sides, Values } from '../packageData';
import { getGlobalBoundingBox } from './bounds';
import { UiObject } from './UiObject';

type Fit = NonNullable<PictureData['fit']>;

/** Where a radial fill begins, as a share of the circle counted from the right. */
const TOP = 0.25;
const NO_OUTSET: Sides = [0, 0, 0, 0];

/** What images and loaders share: a picture by address, fitted into the object's box. */
export abstract class UiPicture extends UiObject {
  /**
   * A node of its own lets the picture be scaled and reach beyond the box without changing the
   * object's own scale or size.
   */
  readonly sprite = new Node('Picture').addComponent(Sprite);
  #url = '';
  #outset = NO_OUTSET;
  #fillMethod: FillMethod = 'none';
  #fillAmount = 1;
  #fillReverse = false;

  constructor(private fit: Fit) {
    super();
    this.touchable = false;
    this.node.addChild(this.sprite.node);
  }

  get url(): string {
    return this.#url;
  }

  /** A package address, a resource path or an http address. The empty one clears the picture. */
  set url(address: string | null | undefined) {
    const url = address ?? '';
    if (url === this.#url) return;
    this.#url = url;
    const path = resourcePathOf(url);
    // Without a loaded frame this removes the old picture, so that it does not linger while the
    // new one loads.
    this.#show(url ? resources.get(path, SpriteFrame) : null);
    if (!url || this.sprite.spriteFrame) return;

    const onLoaded = (_error: Error | null, frame: SpriteFrame | null) => {
      // Loads may finish in any order: only one for the current address counts, and a disposed
      // object is left alone.
      if (url === this.#url && !this.isDisposed) this.#show(frame);
    };
    if (/^https?:\/\//.test(url)) resources.loadRemote(url, onLoaded);
    else resources.load(path, SpriteFrame, onLoaded);
  }

  override get icon(): string {
    return this.url;
  }

  override set icon(icon: string) {
    this.url = icon;
  }

  get color(): Color {
    return this.sprite.color;
  }

  set color(color: ColorLike) {
    this.sprite.color = toColor(color);
  }

  /** From the left, from the bottom, or clockwise from the top. */
  get fillMethod(): FillMethod {
    return this.#fillMethod;
  }

  set fillMethod(method: FillMethod) {
    this.#fillMethod = method;
    this.#fill();
  }

  get fillAmount(): number {
    return this.#fillAmount;
  }

  set fillAmount(amount: number) {
    this.#fillAmount = clamp(amount, 0, 1);
    this.#fill();
  }

  override getProps(): Values {
    return { ...super.getProps(), color: hexOf(this.color), fillAmount: this.fillAmount };
  }

  override setProps(values: Values): void {
    super.setProps(values);
    if (values.color !== undefined) this.color = values.color;
    if (values.fillAmount !== undefined) this.fillAmount = values.fillAmount;
  }

  override setup_beforeAdd(data: PictureData): void {
    this.fit = data.fit ?? this.fit;
    this.#outset = data.outset ?? NO_OUTSET;
    this.#fillReverse = data.fillReverse ?? false;
    // Needs `fit` and `#fillReverse` to be set already, as `#fill` reads both.
    this.fillMethod = data.fillMethod ?? 'none';
    this.sprite.additive = data.additive ?? false;
    this.sprite.flipX = data.flip === 'x' || data.flip === 'both';
    this.sprite.flipY = data.flip === 'y' || data.flip === 'both';
    // The frame has to be in place before the shared setup, which calls `setupSize`.
    this.setProps({ icon: data.url, color: data.color, fillAmount: data.fillAmount });
    super.setup_beforeAdd(data);
  }

  override setup_afterAdd(): void {
    this.#place();
  }

  /** A side that the layout leaves open follows the picture's shape, unless the picture is made for stretching. */
  protected override setupSize(data: PictureData): void {
    const frame = this.sprite.spriteFrame;
    if (!frame) {
      // A picture that loads later is fitted into this size and does not change it.
      super.setupSize(data);
      return;
    }
    const [left, top, right, bottom] = this.#outset;
    const width = frame.width - left - right;
    const height = frame.height - top - bottom;
    // A frame of 120 by 60 with an outset of 10 on each side has a natural box of 100 by 40. A
    // given width of 200 makes this 2 and the open height 80; a sliced frame keeps 40.
    const given = data.width === undefined ? (data.height ?? height) / height : data.width / width;
    const scale = frame.slice ? 1 : given;
    this.setSize(data.width ?? width * scale, data.height ?? height * scale);
  }

  override paintsAt({ x, y }: Point): boolean {
    const [left, top, right, bottom] = this.#outset;
    const { xMin, xMax, yMin, yMax } = getGlobalBoundingBox(this);
    const isAcross = x >= xMin - left && x < xMax + right;
    return isAcross && y >= yMin - top && y < yMax + bottom && this.url !== '';
  }

  protected override handleSizeChanged(): void {
    this.#place();
  }

  protected override handleAnchorChanged(): void {
    this.#place();
  }

  protected override handleGrayedChanged(): void {
    this.sprite.grayed = this.grayed;
  }

  #show(frame: SpriteFrame | null): void {
    this.sprite.spriteFrame = frame;
    this.#place();
  }

  #fill(): void {
    const { sprite } = this;
    const method = this.#fillMethod;
    const unfilled = this.fit === 'tile' ? SpriteType.TILED : SpriteType.SIMPLE;
    sprite.type = method === 'none' ? unfilled : SpriteType.FILLED;
    if (method === 'none') return;
    const isRadial = method === 'radial';
    sprite.fillMethod = method;
    sprite.fillStart = isRadial ? TOP : Number(this.#fillReverse);
    // A negative range runs back from the start. At amount 0.3, a reversed straight fill goes from
    // 1 to 0.7, and a plain radial one clockwise from 0.25 to -0.05.
    sprite.fillRange = isRadial === this.#fillReverse ? this.#fillAmount : -this.#fillAmount;
  }

  #place(): void {
    const { node, spriteFrame: frame } = this.sprite;
    if (!frame || this.isBuilding) return;
    const [left, top, right, bottom] = this.#outset;
    const width = this.width + left + right;
    const height = this.height + top + bottom;
    // The picture's centre, seen from the pivot with y up. A box 100 wide with pivot 0 and an
    // outset of 10 on the left only gives 55 - 10 = 45, so the picture spans -10 to 100.
    node.setPosition(width / 2 - left - this.pivotX * this.width, top + this.pivotY * this.height - height / 2);

    const scale = this.#scaleOf(frame, width, height);
    node.setScale(scale);
    const fillsBox = this.fit === 'stretch' || this.fit === 'tile';
    // The node's scale multiplies its content size, so dividing by it makes the picture cover the
    // box and outset exactly. A scale of 0 cannot be divided by.
    if (fillsBox && scale > 0) node.setContentSize(width / scale, height / scale);
    else node.setContentSize(frame.width, frame.height);
  }

  #scaleOf(frame: SpriteFrame, width: number, height: number): number {
    const byWidth = width / frame.width;
    const byHeight = height / frame.height;
    // With no size in either direction there is nothing to fit into, so the picture keeps its
    // natural scale unless it stretches.
    if (this.fit === 'none' || this.fit === 'tile' || (width === 0 && height === 0 && this.fit !== 'stretch')) return 1;
    if (this.fit === 'contain') return Math.min(byWidth, byHeight);
    if (this.fit === 'cover') return Math.max(byWidth, byHeight);
    // The ends of a picture that only stretches sideways grow with its height, so that round ones stay round.
    const stretchesSideways = frame.slice?.[1] === 0 && frame.slice[3] === 0;
    // A sideways frame of 40 by 20 in a box of 200 by 40 gets scale 2 and a content size of 100 by
    // 20. Other stretched pictures get 1, or 0 when the box has no area, which hides them.
    return stretchesSideways ? byHeight : Number(width > 0 && height > 0);
  }
}
