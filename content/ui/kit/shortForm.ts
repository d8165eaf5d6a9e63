import { type Child, group } from './objects';

interface ShortForm {
  /** The controller on whose page "true" the dialog is short. */
  flag: string;
  size: [width: number, height: number];
  shortHeight: number;
}

/** The content of a dialog that has a short form, and stays centred in it. The dialog must not be `opaque`. */
export function withShortForm({ flag, size, shortHeight }: ShortForm, children: Child[]) {
  const short = { height: shortHeight, dy: (size[1] - shortHeight) / 2 };
  return group('', { at: [0, 0], size, pages: { [flag]: { true: short } } }, children);
}
