/*
 * Lays out a dialog for adding items: fields for an item id and a count, a two-column list to
 * choose from, and a button that confirms.
 */
import { button } from '../kit/buttons';
import { dialogFrame, well } from '../kit/frames';
import { dialog, list, text } from '../kit/objects';
import { prose } from '../kit/style';
import { inputField } from '../kit/widgets';

const caption = { ...prose(21), bold: true, midY: 72 };

/**
 * The list sits 3 inside its well on each side: 43 is 40 + 3, and 554 is 560 - 6.
 */
export default dialog({ size: [640, 780] }, [
  dialogFrame('添加物品', { close: 'cc_buttonClose', titleName: 'cc_labelTitle' }),
  text('', '物品id', { ...caption, left: 44 }),
  inputField('CC_labelEditItemId', { at: [40, 92], size: [336, 60] }),
  text('', '数量', { ...caption, left: 396 }),
  inputField('CC_labelEditCount', { at: [392, 92], size: [208, 60], maxLength: 15 }),
  well({ at: [40, 172], size: [560, 464] }),
  list('CC_list', {
    item: 'ui://base/CustomPickerAddItem',
    at: [43, 175],
    size: [554, 458],
    columns: 2,
    gap: 6,
    padding: 7,
  }),
  button('cc_buttonSure', '添加', { color: 'gold', width: 280, centerX: 0, bottom: 50 }),
]);
