import type { RelationData } from '../packageData';
import type { UiObject } from './UiObject';

type Measure = RelationData['follows'];

/** A measure lies this far along its axis: whether it counts the position, and which share of the size. */
const MEASURES: Record<Measure, { across: boolean; placed: boolean; share: number }> = {
  left: { across: true, placed: true, share: 0 },
  center: { across: true, placed: true, share: 0.5 },
  right: { across: true, placed: true, share: 1 },
  width: { across: true, placed: false, share: 1 },
  top: { across: false, placed: true, share: 0 },
  middle: { across: false, placed: true, share: 0.5 },
  bottom: { across: false, placed: true, share: 1 },
  height: { across: false, placed: false, share: 1 },
};

/** Changes a property of its owner by as much as a measure of its target changes. */
export class Relation {
  private last: number;

  constructor(
    private readonly owner: UiObject,
    private readonly target: UiObject,
    private readonly data: RelationData,
  ) {
    // A target that has already outgrown the size that the layout gave it counts as having just changed.
    this.last = this.measure(target.designWidth, target.designHeight);
    target.addFollower(this);
  }

  follow(): void {
    const { owner, target, data } = this;
    const measure = this.measure(target.width, target.height);
    const change = (measure - this.last) * (data.factor ?? 1);
    this.last = measure;
    if (change !== 0 && !owner.isDisposed) owner.shift(data.moves, change);
  }

  private measure(width: number, height: number): number {
    const { across, placed, share } = MEASURES[this.data.follows];
    const { target } = this;
    const size = across ? width : height;
    // Seen from inside, a parent always begins at zero.
    if (!placed || target === this.owner.parent) return size * share;
    const pivot = target.pivotAsAnchor ? (across ? target.pivotX : target.pivotY) : 0;
    return (across ? target.x : target.y) + size * (share - pivot);
  }
}
