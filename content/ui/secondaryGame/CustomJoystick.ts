/*
 * Lays out a touch stick around one shared centre point. Page 1 of CC_ctrl_touch swaps the base
 * for its held picture and brings up the arrow.
 */
import { group, image, widget } from '../kit/objects';
import { picture } from './pictures';

/**
 * The arrow's centre lies 145 to the right, clear of the base, whose radius is 94.
 */
export default widget({ size: [720, 1280], controllers: { CC_ctrl_touch: [0, 1] } }, [
  // It has no size, so its corner is the stick's centre.
  group('CC_bar_center', { left: 150, bottom: 180, size: 0, anchor: true }, [
    image('CC_joystick_bg', picture('stick-rest'), {
      center: [0, 0],
      size: 188,
      outset: 6,
      pages: { CC_ctrl_touch: { 1: { icon: picture('stick-held') } } },
    }),
    image('', picture('stick-arrow'), { center: [145, 0], show: { CC_ctrl_touch: 1 } }),
    image('CC_joystick_bar', picture('stick-knob'), { center: [0, 0], size: 92, anchor: true }),
  ]),
]);
