/*
 * Turns a figure's JSON into arrays in which bones and slots refer to each other by index, so that
 * posing and painting need no lookup by name. Bones are resolved first, since slots, sockets and
 * motions find their bone through them. An animation is compiled when first asked for and then
 * kept. Time, fades and clothes live in `Figure`, which is why several figures can share one rig.
 */
import { Matrix } from '../math/Matrix';
import { ColorCurve, Curve, type Key } from './Curve';
import { type AnimationJson, BONE_CHANNELS, type FigureJson } from './formats';

/**
 * `Pose.place` walks the bones in array order and reads matrices already placed, so a parent must
 * come before its children, and a goal before the limb that reaches for it.
 */
export interface Bone {
  /** Indices; -1 for none. */
  parent: number;
  reachesFor: number;
  x: number;
  y: number;
  rotate: number;
  scaleX: number;
  scaleY: number;
}

export interface Slot {
  name: string;
  bone: number;
  /**
   * Name of the picture shown when no `show` track runs, and the fallback when the clothes lack
   * the one a track asks for.
   */
  usual: string;
  /** The slot that must show something for this one to show, or -1. */
  companion: number;
}

/**
 * A missing track means the usual picture, full opacity or white.
 */
export interface SlotTracks {
  show?: Key<string>[];
  alpha?: Curve;
  tint?: ColorCurve;
}

export interface Motion {
  /** `channel` counts through the six channels of all bones. */
  curves: { channel: number; curve: Curve }[];
  /**
   * Parallel to `Rig.slots`; undefined where the animation leaves the slot alone.
   */
  slots: (SlotTracks | undefined)[];
  orders: Key<number[]>[];
}

/** A figure's bones and slots with names turned into indices, shared by all who wear it. */
export class Rig {
  readonly bones: Bone[];
  readonly slots: Slot[];
  readonly sockets = new Map<string, { bone: number; place: Matrix }>();
  readonly restMotion: Motion;
  private readonly boneNames: string[];
  private readonly motions = new Map<string, Motion>();

  constructor(private readonly json: FigureJson) {
    const { bones = [], slots = [], sockets = {} } = json;
    this.boneNames = bones.map(bone => bone.name);
    this.bones = bones.map(({ parent, to, x, y, rotate = 0, scale = [1, 1] }) => ({
      parent: this.boneIndex(parent),
      reachesFor: this.boneIndex(to),
      x,
      y,
      rotate,
      scaleX: scale[0],
      scaleY: scale[1],
    }));
    this.slots = slots.map(slot => ({
      name: slot.name,
      bone: this.boneIndex(slot.bone),
      usual: slot.show ?? slot.name,
      companion: slots.findIndex(other => other.name === slot.with),
    }));
    for (const [name, { bone, x, y, rotate = 0 }] of Object.entries(sockets)) {
      this.sockets.set(name, { bone: this.boneIndex(bone), place: new Matrix().compose(x, y, rotate, 1, 1) });
    }
    // Without tracks, bones stay as drawn and slots show their usual pictures. It needs `slots`
    // filled, because `compile` maps over them.
    this.restMotion = this.compile({ time: 0 });
  }

  slotIndex(name: string): number {
    return this.slots.findIndex(slot => slot.name === name);
  }

  /** Worked out when it is first played. */
  motionOf(name: string): Motion {
    // An unknown name gets an empty motion, kept under that name like a real one.
    const motion = this.motions.get(name) ?? this.compile(this.json.animations?.[name] ?? { time: 0 });
    this.motions.set(name, motion);
    return motion;
  }

  private boneIndex(name = ''): number {
    return this.boneNames.indexOf(name);
  }

  private compile({ time, loop, bones = {}, slots = {}, order = [] }: AnimationJson): Motion {
    const period = loop ? time : undefined;
    const curves = Object.entries(bones).flatMap(([bone, tracks]) =>
      BONE_CHANNELS.flatMap((name, offset) => {
        const keys = tracks[name];
        // Six channels per bone: the second channel of bone 3 is 3 * 6 + 1 = 19. `Pose` reads them
        // by number, so the order of `BONE_CHANNELS` matters, rotation first.
        const channel = this.boneIndex(bone) * BONE_CHANNELS.length + offset;
        return keys ? [{ channel, curve: new Curve(keys, period) }] : [];
      }),
    );
    const slotTracks = this.slots.map(({ name }) => {
      if (!slots[name]) return undefined;
      const { show, alpha, tint } = slots[name];
      return { show, alpha: alpha && new Curve(alpha, period), tint: tint && new ColorCurve(tint, period) };
    });
    const orders = order.map<Key<number[]>>(([from, moves]) => [from, this.reordered(moves)]);
    // The drawing's own order stands at time 0, so slots have an order before the first key and in
    // motions without any.
    return { curves, slots: slotTracks, orders: [[0, this.reordered({})], ...orders] };
  }

  /**
   * Each key starts again from the drawing's order, not from the key before, and applies its moves
   * one after another.
   */
  private reordered(moves: Record<string, string>): number[] {
    const order = this.slots.map((_, index) => index);
    for (const [name, before] of Object.entries(moves)) {
      const [moved] = order.splice(order.indexOf(this.slotIndex(name)), 1);
      // The goal is sought after the removal, which may have shifted it. With slots 0 1 2 3,
      // moving 0 before 2 leaves 1 2 3, finds 2 at place 1 and gives 1 0 2 3.
      order.splice(before === '' ? order.length : order.indexOf(this.slotIndex(before)), 0, moved);
    }
    return order;
  }
}
