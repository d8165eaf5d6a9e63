import { loop, sway } from '../kit/motion';
import { type Child, type ComponentOptions, group, image } from '../kit/objects';
import type { Options } from '../kit/options';

const picture = (name: string) => `ui://remains/${name}`;

const breathing = loop([
  [0, { scaleX: 1, scaleY: 1 }],
  [0.9, { scaleX: 1.02, scaleY: 0.97 }, 'sineInOut'],
  [1.8, { scaleX: 1, scaleY: 1 }, 'sineInOut'],
]);

/** An arm that points up until it is turned about its shoulder. `held` lies in its hand. */
export const arm = (name: string, side: -1 | 1, options: Options, held: Child = []) =>
  group(name, { at: [side * 59, -74], size: 0, ...options }, [
    group('', { size: 0, motion: sway(6, 1.4, side + 1) }, [
      held,
      image('', picture('cauldron-arm'), { at: [-18, -50] }),
    ]),
  ]);

export const raisedArms = (options: Options = {}) => [
  arm('', -1, { rotation: -40, ...options }),
  arm('', 1, { rotation: 40, ...options }),
];

export const loweredArms = (options: Options = {}) => [
  arm('', -1, { rotation: -128, ...options }),
  arm('', 1, { rotation: 128, ...options }),
];

/** The little cauldron that looks after the relics. It is placed by the point between its feet. */
export const cauldron = (options: ComponentOptions, behind: Child, face = 'cauldron') =>
  group('', { size: 0, ...options }, [
    group('', { size: 0, motion: breathing }, [behind, image('', picture(face), { at: [-84, -158] })]),
  ]);
