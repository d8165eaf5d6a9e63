/*
 * Lists the player's letters, with a pigeon landing on top and two buttons for handling them all
 * at once. Code sets bEmpty to show a picture of an empty mailbox instead.
 */
import { button } from '../kit/buttons';
import { dialogFrame } from '../kit/frames';
import { entrance } from '../kit/motion';
import { dialog, FLAG, graph, group, image, list, text } from '../kit/objects';
import { color, outlined, prose } from '../kit/style';

/**
 * The pigeon waits unseen 90 above until 0.25 seconds, lands by 0.5, then tips 8 degrees and
 * straightens by 0.85. Its pivot is at the bottom edge, so it nods on its feet.
 */
const landAndNod = entrance([
  [0, { dy: -90, alpha: 0, rotation: 0 }],
  [0.25, { dy: -90, alpha: 0 }],
  [0.5, { dy: 0, alpha: 1, rotation: 0 }, 'quadOut'],
  [0.65, { rotation: 8 }],
  [0.85, { rotation: 0 }],
]);

/**
 * bEmpty shows the mailbox picture but doesn't hide the list, which lies over it; with no rows the
 * picture is seen through it.
 */
export default dialog({ size: [640, 824], controllers: { bEmpty: FLAG } }, [
  dialogFrame('信箱'),
  image('', 'ui://email/pigeon', { at: [179, -207], width: 244, pivot: [0.44, 1], motion: landAndNod }),
  group('', { show: { bEmpty: true } }, [
    graph('', { shape: 'ellipse', size: [260, 36], centerX: 0, midY: 470, color: '#E6CC9A' }),
    image('', 'ui://email/mailbox', { width: 260, centerX: 0, top: 212 }),
    text('', '信箱空空', { ...outlined(32), centerX: 0, midY: 529 }),
    text('', '鸽子正在路上', { ...prose(21, color.soft), bold: true, centerX: 0, midY: 569 }),
  ]),
  list('CC_listItems', {
    item: 'ui://email/CustomeEmailItem',
    left: 36,
    right: 36,
    top: 48,
    bottom: 141,
    gap: 12,
    padding: 4,
  }),
  graph('', { left: 40, right: 40, bottom: 138, height: 3, color: color.paperLine }),
  // Each is captioned by what it does, which is not what its name says.
  button('CC_buttonOneKeyGet', '删除已读', { left: 40, bottom: 50, size: [216, 68] }),
  button('CC_buttonOneKeyDelete', '一键领取', { color: 'gold', right: 40, bottom: 50, size: [328, 68] }),
]);
