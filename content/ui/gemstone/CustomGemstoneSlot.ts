/*
 * Draws one slot on the turtle's shell. slotFace supplies the hole, padlock, stone and name plate;
 * this widget adds the selection mark, the plus and ad signs and the inlay effect.
 * CC_controllerState picks the face, while CC_controllerSelect switches the mark independently of
 * it.
 */
import { glide, pulse, transition } from '../kit/motion';
import { FLAG, image, widget } from '../kit/objects';
import { common } from '../kit/style';
import { SLOT_MIDDLE, slotFace, slotPart } from './stones';

const controllers = { CC_controllerState: ['have', 'none', 'ad', 'lock'], CC_controllerSelect: FLAG };

/**
 * The keys are object names, and `stone` is the one slotFace gives its set stone. The flash stays
 * hidden until 0.14, just before the stone lands at 0.15, and has faded by 0.5.
 */
const inlay = transition('inlay', {
  stone: glide({ scale: 1.5 }, { scale: 1 }, 0.15, 0, 'quadIn'),
  flash: [[0.14, { alpha: 0, scale: 0.9 }], ...glide({ alpha: 1 }, { alpha: 0, scale: 1.4 }, 0.35, 0.15)],
});

export default widget({ size: [128, 148], controllers, transitions: [inlay] }, [
  slotFace(
    ['have', 'none'],
    [
      image('flash', slotPart('shine'), { ...SLOT_MIDDLE, alpha: 0, additive: true }),
      image('', slotPart('select'), { ...SLOT_MIDDLE, show: { CC_controllerSelect: true }, motion: pulse(1.04) }),
    ],
  ),
  image('', slotPart('plus'), { ...SLOT_MIDDLE, show: { CC_controllerState: 'none' } }),
  image('', common('sign-ad'), { ...SLOT_MIDDLE, width: 54, show: { CC_controllerState: 'ad' } }),
]);
