/*
 * The tall pop-up list, 470 by 1000, with a close button beside its title.
 */
import { button } from '../kit/buttons';
import { picker } from './picker';

export default picker(470, 1000, 'ui://base/CustomPickerItemBig', [
  button('CC_buttonClose', '关闭', { color: 'grey', size: [82, 46], right: 24, top: 21 }),
]);
