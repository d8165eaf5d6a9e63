import { battleDebug } from '@/battle/stage/battleDebug';
import { GameController } from '@/battle/stage/GameController';
import { mgrGame } from '@/systems/mgrGame';
import type { Game } from '../headless/Game';
import { startGame } from '../headless/startGame';
import { type BattleMode, OPENERS } from './openBattle';
import { growPlannedHero } from './plannedHero';
import { SimplePlayer } from './SimplePlayer';

export interface BattleOptions {
  stage: number;
  seed: number;
  mode?: BattleMode;
  speed?: number;
  /** Nobody plays: the marks tap themselves, and forks time out. The game offers that from the third stage on. */
  auto?: boolean;
}

export interface BattleResult {
  stage: number;
  seed: number;
  win: boolean;
  /** On the battle's clock. */
  seconds: number;
  kills: number;
  exp: number;
  /** The battle alone, without the start of the game. */
  wallMs: number;
}

/** No battle of a planned hero takes this many battle seconds. */
const STUCK_AFTER = 600;
const FRAMES_A_SECOND = 60;

/** Starts a game whose hero is as strong as the plan has him on that stage, or on `heroStage`. */
export async function startPlannedGame(stage: number, seed: number, heroStage = stage): Promise<Game> {
  const game = await startGame({ stage, seed });
  growPlannedHero(heroStage);
  return game;
}

/** Calls `open`, and waits until its battle is there. */
export async function enterBattle(game: Game, open: () => void): Promise<GameController> {
  const previous = GameController.ins;
  open();
  await game.until(() => GameController.ins !== previous);
  if (!GameController.ins) throw new Error('No battle has begun.');
  return GameController.ins;
}

/** Steps the game until the battle ends, or until `isEnough` says so. */
export function fight(game: Game, battle: GameController, player?: SimplePlayer, isEnough?: () => boolean): void {
  for (let frame = 0; !battle.bEnded && !isEnough?.(); frame++) {
    if (frame * battle.timeScale > STUCK_AFTER * FRAMES_A_SECOND) {
      const { role } = battle;
      throw new Error(`The battle is stuck, with the hero at ${role?.x}, ${role?.y}: ${role?.state}`);
    }
    player?.play();
    game.world.step();
  }
}

/** Plays one whole battle in a game of its own. It fails when the battle gets stuck or logs an error. */
export async function playBattle(options: BattleOptions): Promise<BattleResult> {
  const { stage, seed, mode = 'main', speed = 1, auto = false } = options;
  // A realm opens after its stage is won, so he has that stage's loot already.
  const game = await startPlannedGame(stage, seed, mode === 'realm' ? stage + 1 : stage);
  battleDebug.gameTimeScale = speed;
  mgrGame.setOpenAutoSkill(auto);
  mgrGame.setRestAutoSkillTime(auto ? STUCK_AFTER : 0);
  const battle = await enterBattle(game, () => OPENERS[mode](stage));

  const start = performance.now();
  fight(game, battle, battle.panel.bAutoSkill ? undefined : new SimplePlayer(battle));
  const wallMs = Math.round(performance.now() - start);
  if (game.errors.length > 0) throw new Error(`The battle logged errors:\n${[...new Set(game.errors)].join('\n')}`);

  const seconds = Number(battle._curTime_.toFixed(2));
  const { bWin, killMonsterCount, loot } = battle;
  return { stage, seed, win: bWin === true, seconds, kills: killMonsterCount, exp: loot.accumulateExp, wallMs };
}
