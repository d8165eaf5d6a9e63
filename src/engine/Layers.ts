/** Render layers, one bit each. A camera shows the layers of its `visibility`. */
export const Layers = {
  NONE: 0,
  MAIN_GAME: 1,
  UI_2D: 1 << 25,
  DEFAULT: 1 << 30,
} as const;
