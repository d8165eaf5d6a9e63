// What the lines of the rankings are made of.
import { customButton, group, image, loader, row, text } from '../kit/objects';
import type { Options } from '../kit/options';
import { color, common, inked, outlined } from '../kit/style';

/** A face with a magnifier, 72 square. Code sets its `icon`. */
export const portraitButton = (name: string, options: Options) =>
  customButton(name, { size: 72, ...options }, [
    loader('icon', { size: [67, 88], at: [2, -15] }),
    image('', common('sign-look'), { width: 32, center: [60, 61] }),
  ]);

/** Crossed swords and a fight power. */
export const powerLine = (name: string, fontSize: number, options: Options, ink = color.text) =>
  row('', { gap: 4, ...options }, [
    image('', common('sign-power'), { size: fontSize * 1.25 }),
    text(name, '0', inked(fontSize, ink)),
  ]);

/** A stage's name on lacquer, where the colour of every region can be read. */
export const stagePlate = (name: string, options: Options) =>
  group('', { size: [190, 34], ...options }, [
    image('', 'ui://stage/name-plate', { fill: true, outset: 2 }),
    text(name, '', { ...outlined(20), stroke: 2, fill: [6, 0, 6, 0], singleLine: true, align: 'center' }),
  ]);
