/*
 * Shows a number and an exp picture that fade in over 0.1 s and are gone again after 1 s.
 */
import { entrance, fadeIn, fadeOut } from '../kit/motion';
import { group, image, text, widget } from '../kit/objects';
import { outlined } from '../kit/style';

/**
 * The right-aligned number ends at x = -130 + 130 = 0, so it grows leftwards, away from the
 * picture.
 */
export default widget({ size: 0, opaque: false }, [
  group('', { at: [0, -40], motion: entrance([...fadeIn(0, 0.1), ...fadeOut(0.7, 0.3)]) }, [
    text('CC_labelExp', '', { ...outlined(26, '#D2FBFF', '#1B3A80'), at: [-130, 23], size: [130, 36], align: 'right' }),
    image('', 'ui://game/exp', { at: [0, 24], below: 'CC_labelExp' }),
  ]),
]);
