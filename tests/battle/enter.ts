import type { Point } from '@/battle/actor/Point';
import { battleDebug } from '@/battle/stage/battleDebug';
import type { GameController } from '@/battle/stage/GameController';
import { screen } from '@/engine/screen';
import { type BattleMode, OPENERS } from '../../tools/battle/openBattle';
import { enterBattle, fight, startPlannedGame } from '../../tools/battle/playBattle';
import type { Game } from '../../tools/headless/Game';
import { present } from '../systems/startManagers';

/** A battle of the running game, with what tests do in it. */
export async function enterIn(game: Game, stage: number, mode: BattleMode = 'main') {
  const battle: GameController = await enterBattle(game, () => OPENERS[mode](stage));
  return {
    game,
    battle,
    hero: present(battle.role),
    /** Nobody touches the screen meanwhile. Without a condition, to the end. */
    watch: (isEnough?: () => boolean) => fight(game, battle, undefined, isEnough),
    /** The same to the end, until its result is there. */
    async watchResult() {
      fight(game, battle);
      await game.until(() => game.panels.includes('PanelGameSettlement'), 2);
      await game.rest();
    },
    tapMap(point: Point) {
      const { x, y } = battle.toScreen(point);
      return game.tapAt({ x: x / screen.scale, y: (screen.frameSize.height - y) / screen.scale });
    },
  };
}

/** A battle in a new game, whose hero is so strong that he needs no marks. `prepare` runs before it opens. */
export async function enter(stage: number, mode: BattleMode = 'main', prepare?: () => void) {
  const game = await startPlannedGame(stage, 1);
  battleDebug.attackHpScale = 20;
  prepare?.();
  return enterIn(game, stage, mode);
}
