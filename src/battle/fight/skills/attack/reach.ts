/** How far beyond his reach the hero dashes at an enemy. */
export const DASH_REACH = 50;
