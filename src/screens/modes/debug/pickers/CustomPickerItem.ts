/*
 * Joins the shared logic of `PickerRow` to a layout with a picture loader, which `fillData` there
 * leaves untouched.
 */
import { GGraph } from '@/toolkit/objects/GGraph';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PickerRow } from './PickerRow';

export class CustomPickerItem extends defineView(PickerRow, 'ui://base/CustomPickerItem', () => ({
  CC_buttonBg: GGraph,
  CC_labelName: UiText,
  CC_loaderPic: UiLoader,
})) {}
