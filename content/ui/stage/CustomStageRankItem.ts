/*
 * Lays out one row of a stage ranking as a flat card: rank and portrait on the left, the name
 * above the fight power beside them, and the stage's plate at the right.
 */
import { card } from '../kit/frames';
import { text, widget } from '../kit/objects';
import { color, inked, outlined } from '../kit/style';
import { portraitButton, powerLine, stagePlate } from './ranking';

export default widget({ size: [604, 80] }, [
  card(),
  text('CC_labelRank', '', { ...outlined(30), center: [35, 38] }),
  portraitButton('CC_buttonCheck', { at: [66, 4] }),
  text('CC_labelName', '', { ...inked(25), left: 153, midY: 25, singleLine: true, maxWidth: 230 }),
  powerLine('CC_labelFightPower', 20, { left: 151, midY: 56 }, color.soft),
  stagePlate('CC_labelStageName', { right: 14, top: 20 }),
]);
