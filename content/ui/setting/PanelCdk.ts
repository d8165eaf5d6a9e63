/*
 * Asks for a gift code: a ticket, one input line and a button, with a floating spirit among sparks
 * above the frame.
 */
import { button } from '../kit/buttons';
import { dialogFrame, rays, spark } from '../kit/frames';
import { float } from '../kit/motion';
import { dialog, image, input, text } from '../kit/objects';
import { color, inked, prose } from '../kit/style';

/**
 * Negative y lies above the dialog's top edge. The x values keep clear of the spirit, which spans
 * 180 to 450.
 */
const SPARKS = [
  [116, -170],
  [172, -250],
  [480, -120],
  [460, -248],
  [90, -70],
  [506, -190],
];

/**
 * Each spark starts 0.23 later than the one before, so they don't twinkle together.
 */
export default dialog({ size: [600, 392] }, [
  rays({ size: 660, centerX: 0, midY: -100, alpha: 0.26 }),
  image('', 'art/late-gift/spirit', { at: [180, -236], size: [270, 232], motion: float(12, 2) }),
  SPARKS.map(([x, y], index) => spark({ center: [x, y] }, index * 0.23)),
  dialogFrame('兑换码'),
  image('', 'ui://setting/ticket', { at: [56, 74] }),
  input('CC_inputText', {
    ...inked(32),
    at: [166, 102],
    size: [344, 64],
    maxLength: 64,
    prompt: '[color=#B08D68][size=26]请输入兑换码[/size][/color]',
  }),
  text('', '抄错了也不要紧，再试一次', { ...prose(19, color.soft), centerX: 0, midY: 226 }),
  button('CC_buttonSure', '兑换', { color: 'gold', size: [280, 76], centerX: 0, top: 262, fontSize: 36 }),
]);
