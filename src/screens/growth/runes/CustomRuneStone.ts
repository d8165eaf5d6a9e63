/*
 * Draws one given stone through `showRuneStone`, the helper that the altar's slots use too, and
 * has no taps or state of its own.
 */
import type { TreasureData } from '@/config/ItemData';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { showRuneStone } from './runeLook';

/** A rune stone on another player's card. */
export class CustomRuneStone extends defineView(CustomComponentBase, 'ui://base/CustomRuneStone', () => ({
  CC_loaderRuneStone: UiLoader,
  CC_loaderRuneQuality: UiLoader,
  CC_labelLevel: UiText,
  CC_loadEffLiZi: UiLoader,
})) {
  @requireResourceLoaded
  fillData(stone: TreasureData): void {
    // The helper gets the component itself, so the bound names must stay as it expects.
    showRuneStone(this, stone);
  }
}
