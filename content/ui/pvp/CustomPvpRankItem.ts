/*
 * Builds one row of the arena ladder: rank, portrait, name, fight power and score. The score is
 * set from the left inside a 140 wide group, so scores line up at 504 whatever their number of
 * digits.
 */
import { card } from '../kit/frames';
import { group, text, widget } from '../kit/objects';
import { color, inked, outlined } from '../kit/style';
import { portraitButton } from '../stage/ranking';
import { figureLine } from './parts';

export default widget({ size: [644, 80] }, [
  card(),
  text('CC_labelRank', '', { ...outlined(30), center: [40, 38] }),
  portraitButton('CC_buttonPreview', { at: [76, 4] }),
  text('CC_labelName', '', { ...inked(25), left: 168, midY: 25 }),
  figureLine('CC_labelPower', 'power', inked(20, color.soft), { left: 166, midY: 56 }),
  group('', { size: [140, 80], right: 0 }, [figureLine('CC_labelScore', 'rank', inked(26), { left: 0, centerY: 0 })]),
]);
