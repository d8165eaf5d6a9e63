/*
 * Opens the colour editor on the tint of an object made for the picture.
 */
import { PanelColorEditor } from '@/battle/actor/mapTool/editing/PanelColorEditor';
import { Color } from '@/engine/math/Color';
import type { Scene } from '../scene';

export default {
  PanelColorEditor: () => PanelColorEditor.open({ tint: Color.fromHex('#3f8fd0') }, 'tint'),
} satisfies Record<string, Scene>;
