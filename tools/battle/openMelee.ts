import { StageGame } from '@/sidegame/arena/StageGame';
import { enterSideGame } from '@/sidegame/screens/doors';

/** Steps the game, in Node.js or in a page, until the predicate holds. */
type Until = (isDone: () => unknown) => Promise<void>;

/** Enters the side game without its ad, and waits for the match to begin. */
export async function openMelee(until: Until): Promise<StageGame> {
  enterSideGame();
  await until(() => StageGame.instance?.isGameBegin);
  if (!StageGame.instance) throw new Error('No match has begun.');
  return StageGame.instance;
}
