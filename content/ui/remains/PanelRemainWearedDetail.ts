/*
 * Lays out the dialog for strengthening a worn relic. CC_bMaxCtrl switches to a shorter form,
 * hides the terms and the button and shows the highest level mark. The 'blow' transition reaches
 * by name into the mallet arm here and into CC_nodeItem from `relicAndName`.
 */
import { button } from '../kit/buttons';
import { closeHint, frame } from '../kit/frames';
import { transition } from '../kit/motion';
import { dialog, FLAG, group, image } from '../kit/objects';
import { withShortForm } from '../kit/shortForm';
import { power } from '../mainPlayer/sheet';
import { attemptTerms, RISKS } from '../mainPlayer/strengthening';
import { arm, cauldron } from './cauldron';
import { attributesAndTrait, halo, highestLevelMark, relicAndName } from './relicCard';

const SIZE: [number, number] = [640, 752];
/**
 * Used for the arm's layout and for the last key of the blow, so that the arm ends where it stood.
 */
const MALLET_AT_REST = 34;

/**
 * The mallet comes down at 0.07, and the item starts to shake at that moment, with a beat each
 * 0.04 until it is back at 0 at 0.27. Move both times together.
 */
const blow = transition('blow', {
  malletArm: [
    [0, { rotation: 10 }],
    [0.07, { rotation: 92 }, 'quadIn'],
    [0.4, { rotation: MALLET_AT_REST }, 'backOut'],
  ],
  CC_nodeItem: [0, 4, -4, 3, -2, 0].map((dx, beat) => [0.07 + beat * 0.04, { dx }]),
});

const controllers = {
  CC_bHaveEntryCtrl: FLAG,
  CC_bMaxCtrl: FLAG,
  CC_bMaterialEnoughCtrl: FLAG,
  CC_bAdCding: FLAG,
  risk: RISKS,
};

export default dialog({ size: SIZE, opaque: false, controllers, transitions: [blow] }, [
  withShortForm({ flag: 'CC_bMaxCtrl', size: SIZE, shortHeight: 456 }, [
    halo(),
    frame(),
    cauldron({ at: [106, 8], scale: 0.96 }, [
      arm('', -1, { rotation: -128 }),
      arm('malletArm', 1, { rotation: MALLET_AT_REST }, image('', 'ui://remains/mallet', { at: [-38, -124] })),
    ]),
    highestLevelMark({ right: 30 }),
    relicAndName,
    power(34, { centerX: 0, midY: 124 }),
    attributesAndTrait(160, 'CC_bHaveEntryCtrl'),
    group('', { show: { CC_bMaxCtrl: false } }, [
      attemptTerms(422, 'CC_bMaterialEnoughCtrl'),
      button('CC_buttonUpgrade', '强化', {
        color: 'gold',
        colors: { CC_bMaterialEnoughCtrl: { false: 'grey' } },
        centerX: 0,
        top: 622,
        size: [320, 76],
        fontSize: 36,
      }),
    ]),
    closeHint(),
  ]),
]);
