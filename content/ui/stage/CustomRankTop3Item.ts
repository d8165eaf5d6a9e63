/*
 * Shows one of the leading players: a hero who can face either way, above a plate with name, stage
 * and power that is also a button.
 */
import { component, customButton, image, text, widget } from '../kit/objects';
import { inked } from '../kit/style';
import { powerLine, stagePlate } from './ranking';

/**
 * Facing left flips the x scale alone, so -0.56 must change together with `scale`. The feet come
 * to about 180, just above the plate's top at 194.
 */
export default widget({ size: [204, 310], opaque: false, controllers: { facing: ['right', 'left'] } }, [
  // The hero's feet are half the holder's height below its middle.
  component('CC_nodeSpine', {
    size: [200, 320],
    center: [102, 90],
    scale: 0.56,
    touchable: false,
    pages: { facing: { left: { scaleX: -0.56 } } },
  }),
  customButton('CC_buttonCheck', { size: [196, 116], centerX: 0, bottom: 0 }, [
    image('', 'ui://stage/top-plate', { at: [-4, -4] }),
    text('CC_labelPlayerName', '', { ...inked(23), center: [116, 20], singleLine: true, maxWidth: 144 }),
    stagePlate('CC_labelStageName', { width: 180, centerX: 0, top: 37 }),
    powerLine('CC_labelFightPower', 21, { left: 10, midY: 96 }),
  ]),
]);
