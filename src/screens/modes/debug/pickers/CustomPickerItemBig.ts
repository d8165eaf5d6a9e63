/*
 * Joins the shared logic of `PickerRow` to a layout of a background button and a name.
 */
import { GGraph } from '@/toolkit/objects/GGraph';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PickerRow } from './PickerRow';

export class CustomPickerItemBig extends defineView(PickerRow, 'ui://base/CustomPickerItemBig', () => ({
  CC_buttonBg: GGraph,
  CC_labelName: UiText,
})) {}
