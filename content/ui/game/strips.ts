import { image, type PictureOptions, type ProgressOptions, progressBar } from '../kit/objects';
import type { Options } from '../kit/options';
import { common } from '../kit/style';

// The small bars over fighters stack several fills between one ground and one ring.

export const barGround = (options: Options) => image('', common('bar-track'), { outset: 2.5, ...options });

export const barRing = (options: Options) => image('', common('bar-ring'), { outset: 2.5, ...options });

export const strip = (name: string, picture: string, options: ProgressOptions, fill: PictureOptions = {}) =>
  progressBar(name, { value: 0, ...options }, [image('bar', picture, { at: [0, 0], size: options.size, ...fill })]);
