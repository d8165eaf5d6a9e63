import type { Point } from '@/engine/math/Vec2';
import { Vec3 } from '@/engine/math/Vec3';

// The engine's vectors are flat, so what needs all three axes is worked out here on plain numbers.

type Vector = Readonly<Record<'x' | 'y' | 'z', number>>;
export type Quaternion = Record<'x' | 'y' | 'z' | 'w', number>;

const QUATERNION_PARTS = ['x', 'y', 'z', 'w'] as const;

export function getReflectByDirAndNormal(direction: Vector, normal: Vector): Vec3 {
  const twice = 2 * (direction.x * normal.x + direction.y * normal.y + direction.z * normal.z);
  return new Vec3(direction.x - twice * normal.x, direction.y - twice * normal.y, direction.z - twice * normal.z);
}

/** The rotation that turns the negative z axis from `eye` toward `target`. */
export function calcLookAtWorldRotation(eye: Vector, target: Vector, up: Vector, out = identity()): Quaternion {
  const back = normalized({ x: eye.x - target.x, y: eye.y - target.y, z: eye.z - target.z });
  const right = normalized(cross(up, back));
  if (Number.isNaN(right.x)) return Object.assign(out, identity());

  // Each candidate is the rotation times four of one of its parts. The largest part gives the most exact one.
  const top = cross(back, right);
  const [xy, xz, yz] = [right.y + top.x, back.x + right.z, top.z + back.y];
  const [wx, wy, wz] = [top.z - back.y, back.x - right.z, right.y - top.x];
  const candidates = [
    [1 + right.x - top.y - back.z, xy, xz, wx],
    [xy, 1 - right.x + top.y - back.z, yz, wy],
    [xz, yz, 1 - right.x - top.y + back.z, wz],
    [wx, wy, wz, 1 + right.x + top.y + back.z],
  ];
  const lengths = candidates.map(parts => Math.hypot(...parts));
  const longest = Math.max(...lengths);
  const [x, y, z, w] = candidates[lengths.indexOf(longest)].map(part => part / longest);
  return Object.assign(out, { x, y, z, w });
}

/** A rough mean: the first rotation, turned an equal share of the way toward each further one. */
export function calcQuatSavg(rotations: readonly Quaternion[], out = identity()): Quaternion {
  Object.assign(out, rotations[0]);
  for (const next of rotations.slice(1)) turnToward(out, next, 1 / rotations.length);
  return out;
}

/** Two triangles around the origin. The corners run from the bottom left over the top left. */
export function createQuadMesh(
  width: number,
  height: number,
  uvMin: Point = { x: 0, y: 0 },
  uvMax: Point = { x: 1, y: 1 },
) {
  const right = width / 2;
  const top = height / 2;
  return {
    positions: Float32Array.of(-right, -top, -right, top, right, top, right, -top),
    uvs: Float32Array.of(uvMin.x, uvMax.y, uvMin.x, uvMin.y, uvMax.x, uvMin.y, uvMax.x, uvMax.y),
    indices: Uint32Array.of(0, 3, 1, 3, 2, 1),
  };
}

/** Along the shorter arc. */
function turnToward(rotation: Quaternion, goal: Quaternion, share: number): void {
  const cosine = QUATERNION_PARTS.reduce((sum, part) => sum + rotation[part] * goal[part], 0);
  const arc = Math.acos(Math.min(Math.abs(cosine), 1));
  const weight = (part: number) => (arc < 1e-6 ? part : Math.sin(part * arc) / Math.sin(arc));
  const goalWeight = cosine < 0 ? -weight(share) : weight(share);
  for (const part of QUATERNION_PARTS) rotation[part] = rotation[part] * weight(1 - share) + goal[part] * goalWeight;
}

function identity(): Quaternion {
  return { x: 0, y: 0, z: 0, w: 1 };
}

function cross(a: Vector, b: Vector): Vector {
  return { x: a.y * b.z - a.z * b.y, y: a.z * b.x - a.x * b.z, z: a.x * b.y - a.y * b.x };
}

function normalized({ x, y, z }: Vector): Vector {
  const length = Math.hypot(x, y, z);
  return { x: x / length, y: y / length, z: z / length };
}
