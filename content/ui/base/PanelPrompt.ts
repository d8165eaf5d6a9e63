/*
 * Shows a message with up to two buttons whose captions code supplies, under a floating spirit.
 */
import { button } from '../kit/buttons';
import { frame } from '../kit/frames';
import { float } from '../kit/motion';
import { component, dialog, image, row, text } from '../kit/objects';
import { prose } from '../kit/style';

/**
 * Growth passes from cc_labeContent to 'page' and from there to the dialog, so both names must
 * match their heightWith. The buttons hang from the bottom and stay below the text.
 */
export default dialog({ size: [600, 316], heightWith: 'page' }, [
  frame(),
  image('', 'ui://base/spirit', { width: 186, centerX: -7, top: -112, motion: float() }),
  // It grows up to twelve lines, then scrolls.
  component(
    'page',
    { size: [500, 84], centerX: 0, top: 80, maxHeight: 456, heightWith: 'cc_labeContent', scroll: 'vertical' },
    [text('cc_labeContent', '', { ...prose(26), bold: true, width: 500, minHeight: 84, align: 'center' })],
  ),
  row('cc_groupLayout', { centerX: 0, bottom: 46, gap: 24 }, [
    button('cc_button1', ''),
    button('cc_button2', '', { color: 'gold' }),
  ]),
]);
