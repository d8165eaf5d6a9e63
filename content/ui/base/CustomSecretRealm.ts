/*
 * Lays out the secret realm's entry button with a caption and a countdown. The spin belongs to the
 * portal picture alone, so the texts stay upright.
 */
import { spin } from '../kit/motion';
import { customButton, image, text, widget } from '../kit/objects';
import { color, outlined } from '../kit/style';

export default widget({ size: [128, 164], pivot: 0.5, opaque: false }, [
  customButton('CC_buttonSecretRealm', { size: 128 }, [
    image('', 'ui://base/portal', { centerX: 0, centerY: 0, motion: spin() }),
  ]),
  text('', '秘境', { ...outlined(22), centerX: 0, midY: 120 }),
  text('CC_labelCountdown', '', { ...outlined(20, color.goldText), centerX: 0, midY: 147 }),
]);
