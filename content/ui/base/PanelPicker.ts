/*
 * The smaller pop-up list, 364 by 482, with CustomPickerItem as its row.
 */
import { picker } from './picker';

export default picker(364, 482, 'ui://base/CustomPickerItem');
