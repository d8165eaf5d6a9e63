import { QUALITIES, qualityLook } from '../../tables/rules/quality';
import type { Look } from '../kit/motion';
import { group, loader, type PictureOptions } from '../kit/objects';
import type { Options } from '../kit/options';
import { common } from '../kit/style';
import { cellAmount, cellFrame, cellIcon } from '../kit/widgets';

/** The usual side of a cell. Its parts follow when an instance is given another. */
export const CELL = 92;

export const qualityFrame = (options: PictureOptions = {}) =>
  loader('CC_loaderKuang', { fill: true, fit: 'stretch', outset: [3.7, 14.7, 3.7, 7.4], ...options });

export const itemIcon = (options: PictureOptions = {}) => loader('CC_loaderIcon', { fill: [5, 1, 5, 2], ...options });

/** A level or a count, squeezed when it is wider than the cell. */
export const cornerText = (name: string) =>
  cellAmount(name, '', { fontSize: 19, singleLine: true, maxWidth: CELL - 8 });

/** The pages of the controller "quality", which code sets to an item's quality. */
export const QUALITY_PAGES = QUALITIES;

/** `pages` for an object whose look follows the controller "quality". */
const byQuality = (look: (quality: ReturnType<typeof qualityLook>) => Look) => ({
  quality: Object.fromEntries(QUALITIES.map(quality => [quality, look(qualityLook(quality))])),
});

export const qualityTint = byQuality(({ nameColcor }) => ({ color: `#${nameColcor}` }));

export const qualityBackdrop = (size: number) =>
  cellFrame('', { size, pages: byQuality(({ color }) => ({ icon: common(`cell-${color}`) })) });

/** The large picture of the item that a dialog is about. */
export const portrait = (size: number, options: Options) =>
  group('', { size, ...options }, [qualityBackdrop(size), cellIcon('CC_loaderIcon', { size })]);
