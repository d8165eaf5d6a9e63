import { float, loop } from '../kit/motion';
import { type Child, group, image, instance } from '../kit/objects';
import type { Options } from '../kit/options';
import { picture } from './pond';

const blinking = loop([
  [0, { scaleY: 1 }],
  [3.8, { scaleY: 1 }],
  [3.88, { scaleY: 0.1 }],
  [4, { scaleY: 1 }],
]);

/** The plates of the shell lie in three rows; the middle one is a little wider. */
function slot(name: string, component: string, index: number) {
  const line = Math.floor(index / 3);
  const x = 360 + ((index % 3) - 1) * (line === 1 ? 190 : 180);
  return instance(`${name}${index + 1}`, component, { at: [x - 64, 74 + line * 155] });
}

/** The old turtle with nine slots on his shell, for a parent 720 wide. His chin and claws rest at y 700. */
export const turtle = (slotName: string, slotComponent: string, looksDown?: Options['show']): Child => [
  image('', picture('turtle-arm'), { at: [50, 500] }),
  image('', picture('turtle-arm'), { at: [456, 500], flip: 'x' }),
  group('', { motion: float(3, 3) }, [
    image('', picture('turtle-shell'), { at: [16, 16] }),
    Array.from({ length: 9 }, (_, index) => slot(slotName, slotComponent, index)),
  ]),
  group('', { at: [228, 518], size: [288, 256], motion: float(4, 3, 2.8) }, [
    image('', picture('turtle-head')),
    group('', { at: [88, 78], size: [132, 52], motion: blinking }, [
      image('', picture('turtle-eyes')),
      looksDown && image('', picture('turtle-eyes-down'), { show: looksDown }),
    ]),
  ]),
];
