// All that a player can do, and the short runs of moves that many screens share.
import type { Point } from '@/engine/math/Vec2';
import type { UiComponent } from '@/toolkit/components/UiComponent';
import { UiList } from '@/toolkit/components/UiList';
import { findObject, type Target } from '../headless/findObjects';
import { cellsOf, type Kind, spotOf, topPanel } from './sight';

export type Gesture =
  { kind: 'tap'; at: Point } | { kind: 'drag'; from: Point; to: Point } | { kind: 'back' } | { kind: 'wait' };

/** What he does on a screen, move by move. To name a target is to tap it. */
export type Habit<Answer = void> = Generator<Gesture | Target, Answer, undefined>;

export const WAIT: Gesture = { kind: 'wait' };

const WAYS_OUT = ['CC_buttonClose', 'CC_buttonNo', 'cc_buttonContinue', 'CC_buttonBack', 'CC_buttonOk', 'cc_button1'];
const BESIDE_THE_DIALOG: Point = { x: 4, y: 4 };
/** How the finger moves to see more of a list on that side. */
const SCROLLS = { down: { x: 0, y: -120 }, up: { x: 0, y: 120 }, right: { x: -120, y: 0 } };

export const tapAt = (at: Point): Gesture => ({ kind: 'tap', at });

/** A tap beside the top panel where that closes it, or else on its way out. */
export function leave(): Gesture {
  const panel = topPanel();
  const buttons = panel?.isClickShadowClose() ? [] : WAYS_OUT;
  const spots = buttons.flatMap(button => spotOf(`${panel?.viewName}/${button}`) ?? []);
  return tapAt(spots[0] ?? BESIDE_THE_DIALOG);
}

export function* tapIfThere(target: Target): Habit<boolean> {
  if (!spotOf(target)) return false;
  yield target;
  return true;
}

export function* waitWhile(isBusy: () => boolean): Habit {
  while (isBusy()) yield WAIT;
}

/** Always the weakest piece, for as long as the stones last. He stays in its dialog until it has passed another. */
export function* strengthen(pieces: { cell: string; level(): number }[], canPay: () => boolean): Habit {
  for (let hasStones = pieces.length > 0; hasStones; ) {
    const [weakest] = pieces.toSorted((a, b) => a.level() - b.level());
    yield weakest.cell;
    while (canPay() && pieces.every(piece => piece.level() >= weakest.level())) {
      yield `${topPanel()?.viewName}/CC_buttonUpgrade`;
    }
    hasStones = canPay();
    yield leave();
  }
}

/** Scrolls along a list until a cell is to his liking, or the list ends. */
export function* search<Cell extends UiComponent>(
  path: string,
  kind: Kind<Cell>,
  isWanted: (cell: Cell) => boolean,
  way: keyof typeof SCROLLS = 'down',
): Habit<Cell | undefined> {
  for (;;) {
    const from = spotOf(path);
    const list = from && findObject(path);
    if (!from || !(list instanceof UiList)) return undefined;

    const cells = cellsOf(list, kind);
    const wanted = cells.find(isWanted);
    const end = way === 'up' ? 0 : list.numItems - 1;
    const hasMore = list.numItems > 0 && !cells.some(cell => list.indexOfCell(cell) === end);
    if (wanted || !hasMore) return wanted;

    const axis = way === 'right' ? 'posX' : 'posY';
    const before = list.scrollPane?.[axis];
    yield { kind: 'drag', from, to: { x: from.x + SCROLLS[way].x, y: from.y + SCROLLS[way].y } };
    yield WAIT;
    if (list.scrollPane?.[axis] === before) return undefined;
  }
}
