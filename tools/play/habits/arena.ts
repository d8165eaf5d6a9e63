import { CustomPvpOpponentItem } from '@/screens/modes/arena/CustomPvpOpponentItem';
import { type Habit, WAIT } from '../moves';
import { cellsOf } from '../sight';

/** One duel, against the lowest of the opponents on offer. It ends his round: the battle takes over. */
export function* duel(): Habit {
  yield 'CustomMainCampPage/CC_buttonRank';
  yield 'PanelPvp/CC_buttonChallenge';
  yield WAIT;
  const lowest = cellsOf('CC_listOpponents', CustomPvpOpponentItem).at(-1);
  if (lowest) yield lowest.buttonChallenge;
}
