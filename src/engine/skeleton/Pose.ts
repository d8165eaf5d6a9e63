import { Matrix } from '../math/Matrix';
import { toRadians } from '../math/scalar';
import { BONE_CHANNELS } from './formats';
import type { Motion, Rig } from './Rig';

const CHANNELS = BONE_CHANNELS.length;
const AT_REST = [0, 0, 0, 1, 1, 0];
/** A limb that is squeezed gets no thicker than at this length. */
const THICKEST = 0.6;
const local = new Matrix();

/** Where the bones of one figure are, in its own space with y down. */
export class Pose {
  readonly matrices: Matrix[];
  private readonly rest: Float64Array;
  /** How far each bone is from the drawing, channel by channel. */
  private readonly offsets: Float64Array;
  private readonly remembered: Float64Array;
  /** For each limb: its direction and length in the drawing. */
  private readonly limbs: { x: number; y: number; length: number }[] = [];

  constructor(private readonly rig: Rig) {
    this.matrices = rig.bones.map(() => new Matrix());
    this.rest = Float64Array.from(rig.bones.flatMap(() => AT_REST));
    this.offsets = this.rest.slice();
    this.remembered = this.rest.slice();
    this.place();
  }

  /** `oldShare` is how much of the remembered pose is left. */
  sample(motion: Motion, time: number, oldShare: number): void {
    const { offsets, remembered } = this;
    offsets.set(this.rest);
    for (const { channel, curve } of motion.curves) offsets[channel] = curve.at(time);
    if (oldShare <= 0) return;
    for (let channel = 0; channel < offsets.length; channel++) {
      const gap = remembered[channel] - offsets[channel];
      const shortGap = channel % CHANNELS === 0 ? gap - 360 * Math.round(gap / 360) : gap;
      offsets[channel] += shortGap * oldShare;
    }
  }

  /** Keeps the sampled pose for the next animation to grow out of. */
  remember(): void {
    this.remembered.set(this.offsets);
  }

  /** Turns the sampled pose into `matrices`. */
  place(): void {
    const { offsets, matrices } = this;
    const { bones } = this.rig;
    for (let index = 0; index < bones.length; index++) {
      const bone = bones[index];
      const first = index * CHANNELS;
      const scaleX = bone.scaleX * offsets[first + 3];
      const scaleY = bone.scaleY * offsets[first + 4];
      const degrees = bone.rotate + offsets[first];
      local.compose(bone.x + offsets[first + 1], bone.y + offsets[first + 2], degrees, scaleX, scaleY);
      if (offsets[first + 5] !== 0) {
        const upright = toRadians(degrees + offsets[first + 5]);
        local.c = -Math.sin(upright) * scaleY;
        local.d = Math.cos(upright) * scaleY;
      }
      if (bone.parent < 0) matrices[index].copy(local);
      else matrices[index].multiply(matrices[bone.parent], local);
      if (bone.reachesFor >= 0) this.reach(index);
    }
  }

  /** A limb is stretched to its goal, thinner the longer it gets, and mirrored with its parent. */
  private reach(index: number): void {
    const { parent, reachesFor } = this.rig.bones[index];
    const matrix = this.matrices[index];
    const wayX = this.matrices[reachesFor].tx - matrix.tx;
    const wayY = this.matrices[reachesFor].ty - matrix.ty;
    const length = Math.sqrt(wayX * wayX + wayY * wayY) || 1e-6;
    // The first pose ever placed is the drawing itself.
    this.limbs[index] ??= { x: wayX / length, y: wayY / length, length };
    const drawn = this.limbs[index];
    const above = this.matrices[Math.max(parent, 0)];
    const mirror = above.a * above.d < above.b * above.c ? -1 : 1;
    const across = mirror / Math.sqrt(Math.max(length / drawn.length, THICKEST)) / length;
    matrix.set(wayX / drawn.length, wayY / drawn.length, -wayY * across, wayX * across, matrix.tx, matrix.ty);
    matrix.multiply(matrix, local.set(drawn.x, -drawn.y, drawn.y, drawn.x, 0, 0));
  }
}
