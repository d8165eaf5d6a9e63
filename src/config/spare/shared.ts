// Single instances for everybody: read the vectors and colours, and overwrite a scratch object before each use.
import { Color } from '@/engine/math/Color';
import { Matrix } from '@/engine/math/Matrix';
import { Rect } from '@/engine/math/Rect';
import { Vec2 } from '@/engine/math/Vec2';
import { Vec3 } from '@/engine/math/Vec3';

/**
 * `Readonly` only stops assignments to the fields at compile time. The object is not frozen, so a
 * change made by any other route reaches everyone who imports it.
 */
export const VEC2_ZERO: Readonly<Vec2> = new Vec2(0, 0);
export const VEC2_RIGHT: Readonly<Vec2> = new Vec2(1, 0);
export const VEC3_ZERO: Readonly<Vec3> = new Vec3(0, 0, 0);
export const VEC3_ONE: Readonly<Vec3> = new Vec3(1, 1, 1);
/** Half size, whatever the name says. */
export const VEC3_ZERO_DOT_TWO: Readonly<Vec3> = new Vec3(0.5, 0.5, 0.5);

/**
 * The colours lack even the `Readonly` type, so the compiler accepts a write that would recolour
 * every user of the constant.
 */
export const COLOR_ZERO = new Color(0, 0, 0);
export const COLOR_RED = new Color(255, 0, 0);
export const COLOR_GREEN = new Color(0, 255, 0);
export const COLOR_WHITE = new Color(255, 255, 255);
/**
 * The three `_T` colours repeat the channels of their namesakes and differ only in the fourth
 * argument, 50.
 */
export const COLOR_RED_T = new Color(255, 0, 0, 50);
export const COLOR_GREEN_T = new Color(0, 255, 0, 50);
export const COLOR_WHITE_T = new Color(255, 255, 255, 50);

/**
 * A scratch value lasts only until the next code writes to the same object. Copy whatever has to
 * survive a call into other code or an `await`.
 */
export const _temp_vec2 = new Vec2();
export const _temp_vec3 = new Vec3();
export const _temp_vec4 = { x: 0, y: 0, z: 0, w: 0 };
export const _temp_rect = new Rect();
export const _temp_mat4 = new Matrix();
export const _temp_color = { r: 0, g: 0, b: 0, a: 255 };
export const _temp_progress = { cur: 0, max: 0 };
