/*
 * Lays out the dialog for choosing another core relic, with a grid on velvet and buttons to break
 * down or change. The cauldron comes before the frame and so peers out from behind it.
 */
import { button } from '../kit/buttons';
import { dialogFrame } from '../kit/frames';
import { dialog, FLAG, image, list, text } from '../kit/objects';
import { color } from '../kit/style';
import { words } from '../mainPlayer/sheet';
import { cauldron, raisedArms } from './cauldron';
import { halo } from './relicCard';

/**
 * The velvet and the row of buttons share the edges 40 and 600. The note for an empty bag sits at
 * 200, the velvet's middle.
 */
export default dialog({ size: [640, 486], controllers: { bEmpty: FLAG } }, [
  halo('ui://remainCore/light-orange'),
  cauldron({ at: [320, -22], scale: 1.06 }, raisedArms()),
  dialogFrame('核心遗物', { titleWidth: 250 }),
  image('', 'ui://remains/velvet', { at: [40, 56], size: [560, 288], outset: 4 }),
  list('CC_listRemains', {
    item: 'ui://base/CustomItem',
    at: [50, 68],
    size: [540, 266],
    columns: 4,
    gap: [41, 34],
    padding: 24,
  }),
  text('', '背包里没有别的核心遗物', { ...words(22, color.quiet), centerX: 0, midY: 200, show: { bEmpty: true } }),
  button('CC_buttonBreakDown', '一键分解', { color: 'red', at: [40, 364], size: [200, 76] }),
  button('CC_buttonChange', '更换', { color: 'gold', at: [256, 364], size: [344, 76], fontSize: 36 }),
]);
