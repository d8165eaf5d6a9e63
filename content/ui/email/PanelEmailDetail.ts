/*
 * Lays out the dialog for one letter: title and send time on top, a scrolling body over ruled
 * paper, then a strip of rewards and two buttons. The flag bTaked drives everything that changes
 * once the rewards are taken: the veil and seal over the list, the missing gold button and the
 * wider delete button.
 */
import { button } from '../kit/buttons';
import { dialogFrame, strip } from '../kit/frames';
import { entrance, glide } from '../kit/motion';
import { component, dialog, FLAG, graph, group, image, list, text } from '../kit/objects';
import { color, inked, prose } from '../kit/style';

/**
 * The distance between ruled lines. The body's leading is taken from it as 44 - 23 = 21, so the 23
 * in that sum must follow the font size, or the text drifts off the lines.
 */
const LINE = 44;
/**
 * The body's window is 6 * 44 = 264 high, from 173 down to 437.
 */
const LINES = 6;

/**
 * The last line lies at 213 + 5 * 44 = 433, just inside the window's end at 437. The lines are
 * siblings of the scrolling component, not its children, so they stay still while the letter moves
 * over them.
 */
const ruling = Array.from({ length: LINES }, (_, line) =>
  graph('', { left: 48, right: 48, top: 213 + line * LINE, height: 2, color: '#F0DDB4' }),
);
const stamping = entrance(glide({ scale: 2.2, alpha: 0 }, { scale: 1, alpha: 1 }, 0.16, 0, 'quadIn'));

/**
 * With bTaked true the delete button starts at 40 + 148 = 188 and is 248 wide, which centres it in
 * the 624 of the dialog.
 */
export default dialog({ size: [624, 758], controllers: { bTaked: FLAG } }, [
  dialogFrame(''),
  image('', 'ui://email/stamp', { at: [436, 36] }),
  text('CC_labelTitle', '', { ...inked(32), left: 48, midY: 70, singleLine: true, maxWidth: 400 }),
  text('CC_labelSendTime', '', { ...prose(19, color.soft), left: 48, midY: 109 }),
  ruling,
  component('', { at: [48, 173], size: [528, LINES * LINE], scroll: 'vertical' }, [
    text('CC_labelContent', '', { ...prose(23), leading: LINE - 23, bold: true, width: 528 }),
  ]),
  group('', { at: [40, 478], size: [544, 138] }, [
    strip({ fill: true }),
    list('CC_listRewards', {
      item: 'ui://base/CustomItem',
      fill: 4,
      horizontal: true,
      gap: 24,
      padding: [16, 0, 16, 0],
      align: 'center',
      verticalAlign: 'middle',
    }),
    graph('', { fill: 2, radius: 12, color: color.lacquer, alpha: 0.6, show: { bTaked: true } }),
    image('', 'art/common/seal-taken', {
      width: 180,
      centerX: 0,
      centerY: 0,
      motion: stamping,
      show: { bTaked: true },
    }),
  ]),
  button('CC_buttonDelete', '删除', {
    at: [40, 642],
    size: [184, 68],
    pages: { bTaked: { true: { dx: 148, width: 248 } } },
  }),
  button('CC_buttonObtain', '领取', { color: 'gold', at: [240, 642], size: [344, 68], show: { bTaked: false } }),
]);
