import { type Child, type ComponentOptions, group, image, loader } from '../kit/objects';
import type { Options } from '../kit/options';
import { common } from '../kit/style';

/** A stone in its setting, 96 across unless scaled. It is placed by its middle. */
export const setStone = (name: string, [setting, stone]: [string, string], options: ComponentOptions) =>
  group(name, { size: 96, ...options }, [
    loader(setting, { at: [-8, -18], size: [112, 126] }),
    loader(stone, { size: [112, 73], centerX: 0, centerY: 1 }),
  ]);

export const STONE_NAMES: [string, string] = ['CC_loaderKuangEff', 'CC_loaderGemstone'];

/** The middle of a slot's frame. */
export const SLOT_MIDDLE: Options = { center: [64, 56] };

export const slotPart = (name: string) => `ui://gemstoneEff/${name}`;

/** What the player's slots and those of another player's card have in common. `lit` are the pages of an open slot. */
export const slotFace = (lit: string[], behind: Child = []): Child => [
  image('', slotPart('shine-off'), {
    center: [64, 68],
    pages: { CC_controllerState: Object.fromEntries(lit.map(page => [page, { icon: slotPart('shine') }])) },
  }),
  behind,
  image('', slotPart('hole'), SLOT_MIDDLE),
  image('', common('padlock'), { width: 40, center: [64, 50], show: { CC_controllerState: 'lock' } }),
  setStone('stone', STONE_NAMES, { ...SLOT_MIDDLE, pivot: 0.5, show: { CC_controllerState: 'have' } }),
  loader('CC_loaderSlotName', {
    size: [64, 32],
    center: [64, 123],
    pages: { CC_controllerState: { lock: { color: '#B9AEDC' } } },
  }),
];
