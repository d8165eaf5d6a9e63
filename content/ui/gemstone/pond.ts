// The pond that all three pages share. Its scene is 720 by 700 and stands on the panel's upper edge.
import { sway } from '../kit/motion';
import { type Child, type ComponentOptions, group, image, type ListOptions, list, text } from '../kit/objects';
import { color } from '../kit/style';
import { words } from '../mainPlayer/sheet';

export const picture = (name: string) => `ui://gemstone/${name}`;

/**
 * Its lower edge meets the parent's top: y 700 in the scene is y 0 in the parent, and what reaches
 * further hangs over into the panel. Options come last and can replace place or size.
 */
export const scene = (children: Child[], options: ComponentOptions = {}) =>
  group('', { at: [0, -700], size: [720, 700], ...options }, children);

/**
 * The group has no size, so x and y are the pad's middle. It holds the fixed rotation while the
 * picture inside sways, which keeps the two turns apart. The radius also sets the width, 184 for
 * 80, and the sway's offset, so pads of different size move out of step.
 */
export const lilyPad = (x: number, y: number, radius: number, rotation: number) =>
  group('', { center: [x, y], size: 0, rotation }, [
    image('', picture('pad'), { width: radius * 2.3, centerX: 0, centerY: 0, motion: sway(3, 5, radius / 20) }),
  ]);

export const bloom = (x: number, y: number, scale: number) =>
  image('', picture('bloom'), { center: [x, y], scale, motion: sway(3, 4) });

/**
 * The options are spread last, so a caller can override the columns or spacing, but the cell's
 * width of 318 is fitted to these values.
 */
export const stoneList = (name: string, top: number, options: Partial<ListOptions> = {}) =>
  list(name, {
    item: 'ui://gemstone/CustomGemstone',
    fill: [30, top, 30, 22],
    columns: 2,
    gap: [8, 10],
    padding: 8,
    ...options,
  });

/** What a list shows in place of its stones. */
export const noStones = (name: string, line: string) =>
  group(name, {}, [
    image('', 'ui://mainPlayer/watermark', { centerX: 0, bottom: 22 }),
    image('', picture('toad-outline'), { width: 170, centerX: 0, centerY: -24 }),
    text('', line, { ...words(22, color.soft), centerX: 0, centerY: 88 }),
  ]);
