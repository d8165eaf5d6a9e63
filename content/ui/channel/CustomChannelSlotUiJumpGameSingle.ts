import { instance } from '../kit/objects';
import { slotView } from './looks';

export default slotView([96, 96], [instance('CC_jumpGameIcon', 'ui://channel/CustomJumpGameIcon', { fill: true })]);
