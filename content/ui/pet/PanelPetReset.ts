/*
 * Builds the dialog for resetting a pet, with a picture, a sentence on the consequences, two
 * refunds and the button. It has no close button in its frame and shows a closing hint instead.
 */
import { button } from '../kit/buttons';
import { card, closeHint, dialogFrame } from '../kit/frames';
import { float } from '../kit/motion';
import { dialog, group, image, loader, row, text } from '../kit/objects';
import { color, outlined, prose } from '../kit/style';
import { picture, upTo } from './parts';

const GAIN = outlined(32, color.greenText, '#1E4F3C');

/**
 * The plus sign is a text of its own, so CC_labelAmount1 and CC_labelAmount2 need just the number.
 * The row is held at its right end and grows to the left.
 */
const refund = (number: number) =>
  group(`CC_nodeRefund${number}`, { size: [244, 84] }, [
    card(),
    loader(`CC_loaderItem${number}`, { size: 68, center: [50, 39] }),
    row('', { right: 18, centerY: -2, gap: -4 }, [text('', '+', GAIN), text(`CC_labelAmount${number}`, '', GAIN)]),
  ]);

export default dialog({ size: [580, 596] }, [
  dialogFrame('宠物重置', { close: false }),
  image('', picture('cradle'), { at: [36, 44] }),
  image('', picture('cradle-dummy'), { at: [310, 190], motion: float(3, 0.5) }),
  text('', '变回1级1星。技能格会锁上，技能照样管用', { ...prose(22), centerX: 0, midY: 338 }),
  row('', { centerX: 0, top: 366, gap: 12 }, upTo(2).map(refund)),
  button('CC_buttonReset', '重置', { centerX: 0, top: 470, size: [320, 80], color: 'gold', fontSize: 38, ad: true }),
  closeHint(),
]);
