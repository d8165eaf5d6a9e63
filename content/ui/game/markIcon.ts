import { glide, spin, transition } from '../kit/motion';
import { group, image, widget } from '../kit/objects';

/** A ready mark: it springs up when it is charged, then breathes under its turning rays. */
export const markIcon = (kind: 'attack' | 'defence' | 'recovery', finish: string, idle: string) =>
  widget(
    {
      size: 108,
      opaque: false,
      transitions: [
        transition(finish, {
          face: [
            [0, { scale: 0.7 }],
            [0.12, { scale: 1.18 }],
            [0.3, { scale: 1 }, 'backOut'],
          ],
          glow: glide({ scale: 1.5, alpha: 0 }, { scale: 1, alpha: 1 }, 0.3),
        }),
        transition(idle, {
          face: [
            [0, { scale: 1 }],
            [0.7, { scale: 1.035 }, 'sineInOut'],
            [1.4, { scale: 1 }, 'sineInOut'],
          ],
          glow: [
            [0, { scale: 1 }],
            [0.7, { scale: 1.05 }, 'sineInOut'],
            [1.4, { scale: 1 }, 'sineInOut'],
          ],
        }),
      ],
    },
    [
      group('glow', { pivot: 0.5 }, [
        image('', `ui://game/glow-${kind}`, { size: 138, centerX: 0, centerY: 0, motion: spin() }),
      ]),
      image('face', `ui://game/mark-${kind}`, { centerX: 0, centerY: 0 }),
    ],
  );
