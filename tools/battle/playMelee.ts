import { mgrSecondaryGame } from '@/sidegame/mgrSecondaryGame';
import type { Game } from '../headless/Game';
import { startGame } from '../headless/startGame';
import { MeleePlayer } from './MeleePlayer';
import { openMelee } from './openMelee';

export interface MeleeResult {
  win: boolean;
  rank: number;
  score: number;
  /** Heroes, the player among them. */
  alive: number;
  seconds: number;
  wallMs: number;
}

const STUCK_AFTER_FRAMES = 200 * 60;

/** Plays a match of the side game up to its ranking. With `auto`, nobody touches the stick. */
export async function playMatch(game: Game, auto = false): Promise<MeleeResult> {
  const arena = await openMelee(isDone => game.until(isDone));
  const player = auto ? undefined : new MeleePlayer(arena, game.panel('PanelSecondaryGame'));
  const start = performance.now();
  for (let frame = 0; !arena.isGameOver; frame++) {
    if (frame > STUCK_AFTER_FRAMES) throw new Error('The match does not end.');
    player?.play();
    game.world.step();
  }
  player?.letGo();
  const wallMs = Math.round(performance.now() - start);

  await game.until(() => game.panels.includes('PanelSecondaryGameResultRank'));
  await game.rest();
  const { dataArr, bWin } = game.panel('PanelSecondaryGameResultRank').context;
  const [{ rank, score }] = dataArr.filter(row => row.bPlayer);
  const alive = mgrSecondaryGame.getAliveHeroCount();
  return { win: bWin, rank, score, alive, seconds: mgrSecondaryGame.gameSecond, wallMs };
}

/** Plays one match in a game of its own. It fails when the match logs an error. */
export async function playMelee({ seed, auto }: { seed: number; auto?: boolean }) {
  const game = await startGame({ seed });
  const result = await playMatch(game, auto);
  if (game.errors.length > 0) throw new Error(`The match logged errors:\n${[...new Set(game.errors)].join('\n')}`);
  return { seed, ...result };
}
