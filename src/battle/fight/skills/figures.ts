// The figures that are the same at every level of a skill, and that the mark board or its description needs too.

/** How far beyond his reach the hero dashes at an enemy. */
export const DASH_REACH = 50;
/** The share of the double cut that those beside its target take. */
export const SPLASH_SHARE = 0.2;
/** The share by which the hero walks faster in his whirlwind. */
export const WHIRL_HASTE = 0.5;
/** How long each of the three defence skills lasts. */
export const GUARD_SECONDS = 5;
/** The share of the hero's maximum that the spirit's first stack heals in a second. */
export const FIRST_STACK = 0.02;
export const NUMB_SECONDS = 1;
export const CHAIN_JUMPS = 2;
