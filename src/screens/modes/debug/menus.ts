import { PanelPickerBig } from './pickers/PanelPickerBig';
import type { PickerEntry } from './pickers/PickerBase';

export const entry = (name: string, callback: () => void): PickerEntry => ({ name, callback });

/** An entry that leaves its menu open, to be tapped again. */
export const repeatable = (name: string, callback: () => void): PickerEntry => ({ name, callback, bBanClose: true });

/** Opens a menu in the upper left corner of the screen. */
export function openMenu(title: string, entries: PickerEntry[]): void {
  PanelPickerBig.open(title, { x: 0, y: 0 }, entries);
}
