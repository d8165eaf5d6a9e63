/*
 * Shows the final ranking of a brawl in a plain list, with sleeping figures above the frame and
 * one button to confirm.
 */
import { button } from '../kit/buttons';
import { dialogFrame } from '../kit/frames';
import { float } from '../kit/motion';
import { dialog, image, list, text } from '../kit/objects';
import { outlined } from '../kit/style';
import { picture } from './pictures';

/**
 * Ten rows of 64 with nine gaps of 8 make exactly 712. The list doesn't scroll, so more rows or
 * taller ones need a larger dialog.
 */
export default dialog({ size: [620, 928] }, [
  image('', picture('sleepers'), { at: [0, -130] }),
  text('', 'z', { ...outlined(26), center: [176, -84], motion: float(6, 2) }),
  text('', 'z', { ...outlined(34), center: [198, -110], motion: float(8, 2, 0.5) }),
  dialogFrame('乱斗排名', { titleWidth: 250 }),
  list('CC_list', {
    item: picture('CustomSecondaryGameResultRankListItem'),
    at: [34, 74],
    size: [552, 712],
    gap: 8,
    scroll: false,
  }),
  button('CC_buttonOk', '确定', { color: 'gold', centerX: 0, top: 816 }),
]);
