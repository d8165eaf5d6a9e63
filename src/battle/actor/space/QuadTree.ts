import { Rect } from '@/engine/math/Rect';

/** The four slots of a node's children. */
export enum Quadrant {
  FIRST,
  SECOND,
  THIRD,
  FORTH,
}

/** The column and the row of each quarter in slot order, counted from the lower left. */
export type QuarterOrder = readonly (readonly [column: number, row: number])[];

export const COUNTER_CLOCKWISE: QuarterOrder = [
  [1, 1],
  [0, 1],
  [0, 0],
  [1, 0],
];

/** Smaller nodes never split, however many items lie on one spot. */
export const LEAST_NODE_SIZE = 64;

/** A node of a quad tree. It keeps the items that fit none of its children, and once split it stays split. */
export abstract class QuadTree<Item, Self extends QuadTree<Item, Self>> {
  children: Self[] = [];
  readonly objects: Item[] = [];
  protected readonly _deep: number;

  constructor(
    private readonly parent: Self | null,
    readonly rect: Rect,
  ) {
    this._deep = parent ? parent._deep + 1 : 0;
  }

  protected abstract get quarterOrder(): QuarterOrder;
  /** Whether this leaf has become too full to stay one. */
  protected abstract get isCrowded(): boolean;
  protected abstract createChild(rect: Rect): Self;
  /** Whether the item belongs in a child that covers `area`. */
  protected abstract fits(item: Item, area: Rect): boolean;

  /** The top node. */
  get root(): QuadTree<Item, Self> {
    return this.parent?.root ?? this;
  }

  /** The items of this node and of all below it. */
  all(): Item[] {
    return [...this.objects, ...this.children.flatMap(child => child.all())];
  }

  insert(item: Item): void {
    const child = this.getQuadrant(item);
    if (child) {
      child.insert(item);
      return;
    }

    this.keep(item);
    if (this.children.length === 0 && this.isCrowded) this.split();
  }

  /** Takes an item out of this very node, and tells whether it was there. */
  remove(item: Item): boolean {
    const index = this.objects.lastIndexOf(item);
    if (index < 0) return false;

    this.objects.copyWithin(index, index + 1);
    this.objects.pop();
    return true;
  }

  protected keep(item: Item): void {
    this.objects.push(item);
  }

  /** Moves an item of this node to where it belongs, now that it covers `bounds`. */
  protected refile(item: Item, bounds: Rect): void {
    const isInside = this.rect.containsRect(bounds);
    if (!isInside && !this.parent) return;

    const target = isInside ? this.getQuadrant(item) : this.root;
    if (target && this.remove(item)) target.insert(item);
  }

  private getQuadrant(item: Item): Self | undefined {
    for (const child of this.children) {
      if (this.fits(item, child.rect)) return child;
    }
    return undefined;
  }

  private split(): void {
    const { x, y } = this.rect;
    const width = this.rect.width / 2;
    const height = this.rect.height / 2;
    this.children = this.quarterOrder.map(([column, row]) =>
      this.createChild(new Rect(x + column * width, y + row * height, width, height)),
    );
    for (const item of this.objects.toReversed()) {
      const child = this.getQuadrant(item);
      if (child && this.remove(item)) child.insert(item);
    }
  }
}
