/*
 * Conditions that decide whether a behaviour tree node may run. A node hands its condition the
 * blackboard on activation and calls `check` on every evaluation; the subclasses differ only in
 * how they answer it, from a function or from one blackboard value. Nothing is remembered between
 * checks.
 */
import { type BlackboardKey, Database } from '../Database';
import { BTResult } from './BTNode';

export enum FloatFunction {
  LessThan = 1,
  LessThanOrEqualTo = 2,
  GreaterThan = 3,
  GreaterThanOrEqualTo = 4,
  EqualTo = 5,
}

export enum NullFunction {
  NotNull = 1,
  Null = 2,
}

/** What must hold for a node to run. It is checked anew every frame. */
export class BTPrecondition {
  /** The tree's blackboard, from the activation of its node on. */
  database = new Database();

  check(): boolean {
    return true;
  }

  /**
   * Puts the condition in terms of a node's result: `Running` for as long as it does not hold.
   */
  tick(_dt: number): BTResult {
    return this.check() ? BTResult.Ended : BTResult.Running;
  }
}

/** Holds while a function answers a true value. */
export class BTPreconditionFun extends BTPrecondition {
  constructor(private readonly func: () => unknown) {
    super();
  }

  override check(): boolean {
    return Boolean(this.func());
  }
}

/** A condition on one value of the blackboard. */
export class BTPreconditionUseDB extends BTPrecondition {
  constructor(private readonly _dataToCheck: BlackboardKey) {
    super();
  }

  /**
   * Read through `database` each time, because activation replaces the blackboard that the
   * constructor made.
   */
  protected get value(): unknown {
    return this.database.getData(this._dataToCheck);
  }
}

const COMPARISONS: Record<FloatFunction, (value: number, rhs: number) => boolean> = {
  [FloatFunction.LessThan]: (value, rhs) => value < rhs,
  [FloatFunction.LessThanOrEqualTo]: (value, rhs) => value <= rhs,
  [FloatFunction.GreaterThan]: (value, rhs) => value > rhs,
  [FloatFunction.GreaterThanOrEqualTo]: (value, rhs) => value >= rhs,
  [FloatFunction.EqualTo]: (value, rhs) => value === rhs,
};

export class BTPreconditionFloat extends BTPreconditionUseDB {
  constructor(
    key: BlackboardKey,
    readonly rhs: number,
    private readonly func: FloatFunction,
  ) {
    super(key);
  }

  override check(): boolean {
    const { value } = this;
    // A value that is missing or not a number fails every comparison, even `LessThan`.
    return typeof value === 'number' && COMPARISONS[this.func](value, this.rhs);
  }
}

export class BTPreconditionBool extends BTPreconditionUseDB {
  constructor(
    key: BlackboardKey,
    readonly rhs: boolean,
  ) {
    super(key);
  }

  override check(): boolean {
    // A missing value counts as false, and so does 0, so a condition with `rhs` false holds for a
    // key that was never set.
    return Boolean(this.value) === this.rhs;
  }
}

export class BTPreconditionNull extends BTPreconditionUseDB {
  constructor(
    key: BlackboardKey,
    private readonly func: NullFunction,
  ) {
    super(key);
  }

  override check(): boolean {
    const isNull = this.value === undefined || this.value === null;
    // Only undefined and null count as null. For 0 with `NotNull` both sides are false, so the
    // condition holds.
    return isNull === (this.func === NullFunction.Null);
  }
}
