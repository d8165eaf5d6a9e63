// Screens on which a scene stands above a sheet of paper. Both keep to the foot of the screen; the sky takes the rest.
import type { Pair } from '@/toolkit/packageData';
import { card, frame } from './frames';
import { type Child, type ComponentOptions, group, image, loader, type PictureOptions, row, text } from './objects';
import type { Options } from './options';
import { color, outlined } from './style';

/** A whole 720 by 1280 screen that stays centred on the foot of a larger one, so that its children need no ties. */
export const footing = (children: Child[], options: ComponentOptions = {}) =>
  group('', { size: [720, 1280], centerX: 0, bottom: 0, ...options }, children);

/** A picture at its own size, with its corner at a place of the scene. */
export const prop = (url: string, at: Pair, options: PictureOptions = {}) => image('', url, { at, ...options });

/** The paper below a scene, as wide as the screen allows. */
export const sheet = (height: number, bottom: number, ground = frame) =>
  ground({ left: 10, right: 10, bottom, height });

/** Faint peaks along the lower edge of a sheet. */
export const watermark = (bottom: number) =>
  image('', 'ui://mainPlayer/watermark', { left: 30, right: 30, bottom: bottom + 20, height: 310 });

/** What code stands a figure on: its feet are at the place given. */
export const figureHolder = ([x, y]: Pair): Options => ({ size: [200, 300], at: [x - 100, y - 300], pivot: 0.5 });

/** Code plays the effect of a new level enlarged and raised. This holder undoes both, so that it rises from the feet. */
export const upgradeEffectHolder = ([x, y]: Pair) =>
  loader('CC_loaderUpgradeEff', { size: 0, at: [x, y + 62], scale: 0.62 });

export interface PriceNames {
  icon: string;
  have: string;
  need: string;
  /** The controller that is "true" when the price can be paid. */
  enough: string;
}

/** A card with an item, the amount owned and the amount needed. */
export function priceCard(names: PriceNames, options: Options & { size: Pair }) {
  const short = { color: '#FF9A86', strokeColor: '#7A1F2E' };
  const room = options.size[0] - 76;
  return group('', options, [
    card(),
    loader(names.icon, { size: 54, midX: 34, centerY: -2 }),
    row('', { centerX: 28, centerY: -2 }, [
      text(names.have, '0', {
        ...outlined(27, color.greenText, '#1E4F3C'),
        singleLine: true,
        maxWidth: room * 0.56,
        pages: { [names.enough]: { false: short } },
      }),
      text(names.need, '/0', { ...outlined(24), singleLine: true, maxWidth: room * 0.5 }),
    ]),
  ]);
}
