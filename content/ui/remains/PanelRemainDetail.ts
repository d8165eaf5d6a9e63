/*
 * Lays out the details of a relic that can be worn or broken down. CC_bFightAdd sets the
 * cauldron's arms and the colour of the power figure together.
 */
import { button } from '../kit/buttons';
import { closeHint, frame } from '../kit/frames';
import { dialog, FLAG, text } from '../kit/objects';
import { color } from '../kit/style';
import { power, words } from '../mainPlayer/sheet';
import { cauldron, loweredArms, raisedArms } from './cauldron';
import { attributesAndTrait, halo, relicAndName } from './relicCard';

const LOSS = { color: '#FF9A3C', strokeColor: '#7A2F12' };

/**
 * bWornStrengthened shows the note that breaking down the replaced relic returns its strengthening
 * stones. The note fits between the trait, which ends at 160 + 246 = 406, and the buttons at 452.
 */
const controllers = { CC_bFightAdd: FLAG, CC_bHaveEntryCtrl: FLAG, bWornStrengthened: FLAG };

export default dialog({ size: [576, 574], controllers }, [
  halo(),
  frame(),
  cauldron({ at: [84, 8], scale: 0.92 }, [
    raisedArms({ show: { CC_bFightAdd: true } }),
    loweredArms({ show: { CC_bFightAdd: false } }),
  ]),
  relicAndName,
  power(34, { centerX: 0, midY: 124 }, { CC_bFightAdd: { false: LOSS } }),
  attributesAndTrait(160, 'CC_bHaveEntryCtrl'),
  text('', '换下的那件分解后，强化石会退回来', {
    ...words(20, color.soft),
    centerX: 0,
    midY: 428,
    show: { bWornStrengthened: true },
  }),
  button('CC_buttonBreakDown', '分解', { color: 'red', at: [42, 452], width: 176 }),
  button('CC_buttonWear', '穿戴', { color: 'gold', at: [234, 452], width: 300, fontSize: 34 }),
  closeHint(),
]);
