/**
 * Plain number helpers; `lerp` does not limit its ratio, so 1.5 from 0 to 10 gives 15.
 */
export const clamp = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most);
export const lerp = (from: number, to: number, ratio: number) => from + (to - from) * ratio;
export const toRadians = (degrees: number) => degrees * (Math.PI / 180);
export const toDegrees = (radians: number) => radians * (180 / Math.PI);
