/*
 * Builds one row of the opponent list, as wide as that list at 584. The name is held to 230 so
 * that it ends at 418, 8 short of the challenge button, which starts at 426.
 */
import { button } from '../kit/buttons';
import { image, text, widget } from '../kit/objects';
import { inked } from '../kit/style';
import { portraitButton } from '../stage/ranking';
import { figureLine, picture } from './parts';

export default widget({ size: [584, 108] }, [
  image('', picture('opponent'), { at: [-4, -4] }),
  portraitButton('CC_buttonPreview', { center: [64, 50], scale: 1.4 }),
  text('CC_labelName', '', { ...inked(28), left: 188, midY: 32, singleLine: true, maxWidth: 230 }),
  figureLine('CC_labelPower', 'power', inked(23), { left: 166, midY: 76 }),
  figureLine('CC_labelScore', 'rank', inked(23), { left: 314, midY: 76 }),
  button('CC_buttonChallenge', '挑战', { size: [142, 64], right: 16, top: 22, fontSize: 30 }),
]);
