// Runs in the page, beside the game.
import { GameController } from '@/battle/stage/GameController';

/** Whether a new player has come through the story, and his first battle has begun. */
export function isRunning(): boolean {
  return (GameController.ins?._curTime_ ?? 0) > 0;
}
