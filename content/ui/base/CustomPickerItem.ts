/*
 * Builds the shared picker row with a picture at its right.
 */
import { loader } from '../kit/objects';
import { pickerRow } from './picker';

export default pickerRow(304, [loader('CC_loaderPic', { size: 40, right: 8, centerY: 0 })]);
