import type { Point } from './Point';

/** The keys that trees and their actors agree on. A subsystem with keys of its own adds them to this interface. */
export interface Blackboard {
  /** Drops the tree at its next update. */
  Reset: boolean;
  /** The goal of a walk. */
  target: Point;
  tempMoveSpeed: number;
  tempMoveAnim: string;
  tempIdleAnim: string;
  /** Called once when a walk has reached its goal. */
  pathFindCallback: () => void;
  repelDistance: number;
  repelDur: number;
  moveTo: { pos: Point; opacity: number; duration: number };
  bezierTo: { startPos: Point; midPos: Point; endPos: Point };
  flyTo: { target: Point; speed: number; defaultScale?: number };
  blowUpDuration: number;
  startX: number;
  startY: number;
  targetX: number;
  targetY: number;
  jumpHeight: number;
  startAngle: number;
  endAngle: number;
  EachOtherDuration: number;
  EachOtherActor: { eachOther(taker: object): void };
  EachOtherTag: string;
  /** Names of the path points to which a cutscene puts or sends a performer. */
  appearPoint: string;
  targetPoint: string;
  bFadeOut: boolean;
}

export type BlackboardKey = keyof Blackboard;

type Entries = { [Key in BlackboardKey]?: Blackboard[Key] | null };

/** The blackboard that an actor shares with every node of its behaviour tree. */
export class Database {
  private datas: Entries = {};

  getData<Key extends BlackboardKey>(key: Key): Entries[Key] {
    return this.datas[key];
  }

  setData<Key extends BlackboardKey>(key: Key, value: Entries[Key]): void {
    this.datas[key] = value;
  }

  clean(): void {
    this.datas = {};
  }
}
