import type { Node } from '@/engine/Node';
import { loadPrefab } from '@/foundation/helpers/loading';
import { FollowSoldier } from '@/sidegame/arena/FollowSoldier';
import type { Hero } from '@/sidegame/arena/Hero';
import type { StageGame } from '@/sidegame/arena/StageGame';
import { matchConfig } from '@/sidegame/rules';
import { openMelee } from '../../tools/battle/openMelee';
import type { Game } from '../../tools/headless/Game';
import { startGame } from '../../tools/headless/startGame';

type Kind = 'lantern' | 'bigLantern';

/** A match in which nothing happens by itself: no soldier spawns, and the rivals stand far off until they are called. */
export class Ring {
  readonly player: Hero;
  /** The rivals who begin without soldiers, in the order of their arrival. */
  readonly loners: Hero[];

  private constructor(
    readonly game: Game,
    readonly arena: StageGame,
  ) {
    this.player = arena.getPlayerHero();
    this.loners = arena.enemyNodeArr.filter(rival => rival.getFollowSoldierArr().length === 0);
    for (const [index, rival] of arena.enemyNodeArr.entries()) {
      rival.enabled = false;
      rival.node.setPosition(5000 + 1000 * index, 5000);
    }
  }

  static async open(): Promise<Ring> {
    const game = await startGame({ seed: 1 });
    matchConfig().genSoldierMaxCount = 0;
    const arena = await openMelee(isDone => game.until(isDone));
    game.step(0.5);
    return new Ring(game, arena);
  }

  /** A rival who stands there and does nothing. */
  dummy(index: number, x: number, y = 0): Hero {
    this.loners[index].node.setPosition(x, y);
    return this.loners[index];
  }

  /** Hands a hero a soldier, who stands at that place when one is given. */
  give(hero: Hero, kind: Kind = 'lantern', x?: number, y = 0): FollowSoldier {
    const soldier = this.make(kind);
    soldier.node.setPosition(hero.node.position);
    soldier.setTargetHero(hero);
    hero.addFollowSoldier(soldier.node);
    if (x === undefined) return soldier;
    soldier.node.setPosition(x, y);
    soldier.setTargetWpPos(soldier.node, 1);
    return soldier;
  }

  scatter(x: number, y = 0): FollowSoldier {
    const soldier = this.make('lantern');
    soldier.node.setPosition(x, y);
    soldier.setCanFollow(true);
    this.arena.soldierNodeArr.push(soldier);
    return soldier;
  }

  private make(kind: Kind): FollowSoldier {
    const loaded: (Node | null)[] = [];
    loadPrefab(`prefab/soldier/${kind}`, node => loaded.push(node));
    while (loaded.length === 0 && this.game.world.clock.flush());
    const soldier = loaded[0]?.getComponent(FollowSoldier);
    if (!soldier) throw new Error(`There is no prefab of ${kind}`);
    this.arena.layerGame?.addChild(soldier.node);
    soldier.setStageGame(this.arena);
    soldier.setSoldierId(kind);
    return soldier;
  }
}
