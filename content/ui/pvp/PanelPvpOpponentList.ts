/*
 * Lays out the dialog for choosing an opponent: a list of rows above a foot with the tickets, the
 * recovery time and the refresh button. The 'arrive' transition moves the list and the refresh
 * arrow together.
 */
import { button } from '../kit/buttons';
import { closeHint, dialogFrame } from '../kit/frames';
import { fadeIn, glide, transition } from '../kit/motion';
import { dialog, graph, group, image, list, text } from '../kit/objects';
import { color, outlined, prose } from '../kit/style';
import { picture, tickets } from './parts';

/**
 * Keys are node names, and 'arrow' is the picture inside the refresh button. The list is opaque at
 * 0.15, before it comes to rest at 0.2.
 */
const arrive = transition('arrive', {
  CC_listOpponents: [...glide({ dx: 24 }, { dx: 0 }, 0.2), ...fadeIn(0, 0.15)],
  arrow: glide({ rotation: -360 }, { rotation: 0 }, 0.4),
});

/**
 * The list does not scroll: five rows of 108 with four gaps of 20 take 620 of its 632.
 */
export default dialog({ size: [660, 842], transitions: [arrive] }, [
  dialogFrame('选择对手', { close: false, titleWidth: 264 }),
  list('CC_listOpponents', {
    item: 'ui://pvp/CustomPvpOpponentItem',
    at: [38, 60],
    size: [584, 632],
    gap: 20,
    scroll: false,
  }),
  group('', { left: 19, right: 19, bottom: 19, height: 117 }, [
    image('', 'art/common/foot', { fill: true, color: '#F3DDB0' }),
    graph('', { left: 0, right: 0, top: -1, height: 3, color: color.paperLine }),
    tickets({ left: 18, midY: 52 }),
    text('CC_labelCountRecoverTime', '', { ...prose(19), bold: true, left: 27, midY: 96 }),
    button('CC_buttonRefresh', '', { color: 'blue', size: [220, 68], right: 21, top: 24 }, [
      image('arrow', picture('turn'), { center: [46, 31] }),
      text('', '换一批', { ...outlined(30), center: [132, 30] }),
    ]),
  ]),
  closeHint(),
]);
