/*
 * A card for one promoted game: its tile, the reward for trying it, and a mark for a reward
 * already received. The whole card is one button.
 */
import { card, pill } from '../kit/frames';
import { customButton, group, loader, text, widget } from '../kit/objects';
import { outlined } from '../kit/style';
import { gameTile, seal, shake, veil } from './looks';

/**
 * The received mark comes last so that its veil pales everything under it.
 */
export default widget({ size: [176, 214], transitions: [shake] }, [
  customButton('CC_button', { fill: true }, [
    card(),
    gameTile({ at: [22, 16], size: 132 }),
    pill({ at: [14, 160], size: [148, 40] }),
    loader('CC_loaderRewardIcon', { size: 46, center: [42, 179] }),
    text('CC_labelRewardAmount', '', { ...outlined(24), center: [104, 180], singleLine: true, maxWidth: 92 }),
    group('CC_labelReceivedFlag', {}, [veil(), seal({ width: 138, center: [88, 96] })]),
  ]),
]);
