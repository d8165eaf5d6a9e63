import { button } from '../kit/buttons';
import { closeHint, frame } from '../kit/frames';
import { dialog, FLAG } from '../kit/objects';
import { power } from '../mainPlayer/sheet';
import { cauldron, loweredArms, raisedArms } from './cauldron';
import { attributesAndTrait, halo, relicAndName } from './relicCard';

const LOSS = { color: '#FF9A3C', strokeColor: '#7A2F12' };

export default dialog({ size: [576, 554], controllers: { CC_bFightAdd: FLAG, CC_bHaveEntryCtrl: FLAG } }, [
  halo(),
  frame(),
  cauldron({ at: [84, 8], scale: 0.92 }, [
    raisedArms({ show: { CC_bFightAdd: true } }),
    loweredArms({ show: { CC_bFightAdd: false } }),
  ]),
  relicAndName,
  power(34, { centerX: 0, midY: 124 }, { CC_bFightAdd: { false: LOSS } }),
  attributesAndTrait(160, 'CC_bHaveEntryCtrl'),
  button('CC_buttonBreakDown', '分解', { color: 'red', at: [42, 432], width: 176 }),
  button('CC_buttonWear', '穿戴', { color: 'gold', at: [234, 432], width: 300, fontSize: 34 }),
  closeHint(),
]);
