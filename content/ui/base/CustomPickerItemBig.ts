/*
 * Builds the shared picker row at 410, adding no children.
 */
import { pickerRow } from './picker';

export default pickerRow(410);
