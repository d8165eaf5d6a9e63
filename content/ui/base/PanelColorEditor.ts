/*
 * Lays out a colour editor: a touchable strip of hues on the left, a large square of shades on the
 * right, and below them a swatch and a text for the result. Code moves the two marks and fills the
 * swatch and text by their names.
 */
import { frame } from '../kit/frames';
import { dialog, graph, image, text } from '../kit/objects';
import type { Options } from '../kit/options';
import { color, inked } from '../kit/style';

/**
 * Shared by the red graph and the shades picture, so the picture covers it exactly; the graph
 * underneath is the touchable one.
 */
const square: Options = { at: [136, 48], size: 360 };
const outline = { lineSize: 3, lineColor: color.ink };
const mark = { ...outline, color: '#FFFFFF', anchor: true } as const;

/**
 * Both marks start at the top edge, y 48: the left one at x 80, the strip's middle (48 + 64 / 2),
 * the right one on the square's left corner.
 */
export default dialog({ size: [544, 540] }, [
  frame({ fill: true }),
  image('CC_spriteLeft', 'art/color-editor/hues', { at: [48, 48], size: [64, 360], touchable: true }),
  graph('CC_spriteRight', { ...square, color: '#FF0000', touchable: true }),
  image('', 'art/color-editor/shades', square),
  graph('CC_markLeft', { ...mark, center: [80, 48], size: [76, 12], radius: 6 }),
  graph('CC_markRight', { ...mark, center: [136, 48], size: 22, shape: 'ellipse' }),
  graph('CC_graphResultColor', { ...outline, at: [48, 432], size: [200, 60], radius: 12, color: '#FFFFFF' }),
  text('CC_labelColor', '#ffffff', { ...inked(36), left: 280, midY: 462 }),
]);
