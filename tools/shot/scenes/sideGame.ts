/*
 * Plays the melee side game far enough for a picture of the arena, of its edge or of the result.
 * The main scene and the result scene let an automatic player act in short turns, while the edge
 * scene places the hero by hand.
 */
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { pointAround } from '@/sidegame/arena/bounds';
import type { StageGame } from '@/sidegame/arena/StageGame';
import { ViewManager } from '@/ui/ViewManager';
import { MeleePlayer } from '../../battle/MeleePlayer';
import { openMelee } from '../../battle/openMelee';
import { type Scene, step, tap, until } from '../scene';

async function playFor(seconds: number): Promise<StageGame> {
  const arena = await openMelee(until);
  const [hud] = ViewManager.findPanel('PanelSecondaryGame');
  const player = new MeleePlayer(arena, hud);
  // Ten turns of a tenth of a second make one second, so 40 seconds take 400 turns.
  for (let turn = 0; turn < seconds * 10; turn++) {
    player.play();
    await step(0.1);
  }
  player.letGo();
  return arena;
}

export default {
  async PanelSecondaryGame() {
    const arena = await playFor(1);
    const heroes = [arena.getPlayerHero(), ...arena.enemyNodeArr];
    for (const [index, hero] of heroes.entries()) {
      // The player's hero at index 0 stays in place and the enemies spread around it: the second
      // enemy gets 110 + 36 = 146 and 274 as its values.
      if (index > 0) hero.node.setPosition(pointAround(heroes[0].node, 110 + 18 * index, 137 * index));
      for (let given = 0; given < 2; given++) arena.giveSoldier(hero);
    }
  },
  async 'PanelSecondaryGame-edge'() {
    const arena = await openMelee(until);
    const hero = arena.getPlayerHero();
    hero.node.setPosition(1100, -1400);
    for (let given = 0; given < 8; given++) arena.giveSoldier(hero);
    await tap('CC_buttonSprint');
  },
  async PanelSecondaryGameResultRank() {
    await playFor(40);
    // The end is announced by message instead of being waited for, and two seconds are left for
    // the result to appear.
    MsgHandler.sendMsg(MESSAGE.GAME_OVER);
    await step(2);
  },
} satisfies Record<string, Scene>;
