// The look of the makers' pop-up lists.
import { type Child, dialog, graph, image, list, text, widget } from '../kit/objects';
import { color, outlined } from '../kit/style';

/** Rows are 60 narrower than their list's panel. */
export const picker = (width: number, height: number, item: string, extras: Child[] = []) =>
  dialog({ size: [width, height] }, [
    image('', 'ui://base/picker-frame', { fill: true, touchable: true }),
    text('CC_labelTitle', '', {
      ...outlined(28, color.goldText),
      left: 30,
      midY: 45,
      singleLine: true,
      maxWidth: width - 140,
    }),
    list('CC_listItems', { item, left: 24, right: 24, top: 79, bottom: 27, gap: 6, padding: 6 }),
    extras,
  ]);

/**
 * One row for the lists above, 56 high. Pass the panel's width less 60, since the list loses 24 on
 * each side to its margins and 6 on each side to its padding: a panel of 364 takes rows of 304.
 * The extras come last, so they lie over the background and the name.
 */
export const pickerRow = (width: number, extras: Child[] = []) =>
  widget({ size: [width, 56] }, [
    graph('CC_buttonBg', { fill: true, radius: 10, color: color.lacquerLight, lineSize: 1.5, lineColor: color.ink }),
    text('CC_labelName', '', { ...outlined(23), left: 18, right: 10, centerY: -1, height: 40 }),
    extras,
  ]);
