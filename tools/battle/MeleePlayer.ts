/*
 * Chooses a direction from the distances to the nearest rival and follower, and feeds it to the
 * input as a thumb on the stick; attacks and sprints go straight to the HUD's handlers. `steer`
 * and `letGo` share `isSteering`, so that each touch begins once and ends once. Whoever stops
 * calling `play` should call `letGo`, or the thumb stays down.
 */
import { input } from '@/engine/input/input';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import { screen } from '@/engine/screen';
import { pDistance } from '@/foundation/helpers/geometry';
import type { Hero } from '@/sidegame/arena/Hero';
import type { StageGame } from '@/sidegame/arena/StageGame';
import type { PanelSecondaryGame } from '@/sidegame/screens/PanelSecondaryGame';

/** Followers with whom he dares to fight. */
const ENOUGH_FOLLOWERS = 7;
const FIGHT_DISTANCE = 140;
const HEAVY_DISTANCE = 190;
const DANGER_DISTANCE = 260;
/** Beyond the stick's rim. */
const THUMB_REACH = 120;
const MIDDLE = { x: 0, y: 0 };

/** Plays the side game with a thumb on the stick: he gathers a train, keeps clear of rivals until then, and fights. */
export class MeleePlayer {
  private isSteering = false;
  private readonly hero: Hero;

  constructor(
    private readonly arena: StageGame,
    private readonly hud: PanelSecondaryGame,
  ) {
    this.hero = arena.getPlayerHero();
  }

  /** Before each frame. */
  play(): void {
    const { node } = this.hero;
    // `toSorted` leaves the arena's own array in its order.
    const [rival] = this.arena.enemyNodeArr.toSorted(
      (one, other) => pDistance(node, one.node) - pDistance(node, other.node),
    );
    if (!rival) return;
    const distance = pDistance(node, rival.node);
    const isStrong = this.hero.getFollowSoldierArr().length >= ENOUGH_FOLLOWERS;
    if (distance < HEAVY_DISTANCE) this.hud.onClickButtonHeavyAtk();
    if (isStrong && distance < FIGHT_DISTANCE) {
      this.letGo();
      return;
    }

    const soldier = this.arena.getClosestFollowSoldierPos(node);
    const way = this.wayTo(isStrong && distance < DANGER_DISTANCE ? rival.node : (soldier ?? MIDDLE));
    if (!isStrong && distance < DANGER_DISTANCE) {
      // The push away grows from 0 at 260 to 0.75 at 130. Nearer than about 87 it exceeds 1, so he
      // turns back even when the follower he wants stands right behind the rival.
      way.subtract(this.wayTo(rival.node).multiplyScalar(1.5 * (1 - distance / DANGER_DISTANCE)));
      this.hud.onClickButtonSprint();
    }
    this.steer(way.normalize());
  }

  letGo(): void {
    if (this.isSteering) input.feedTouch('end', thumbAt(MIDDLE), 0);
    this.isSteering = false;
  }

  private wayTo(goal: Point): Vec2 {
    return new Vec2(goal.x - this.hero.node.x, goal.y - this.hero.node.y).normalize();
  }

  private steer(direction: Point): void {
    // The touch has to begin at the stick's middle before it can be moved out.
    if (!this.isSteering) input.feedTouch('start', thumbAt(MIDDLE), 0);
    this.isSteering = true;
    input.feedTouch('move', thumbAt(direction), 0);
  }
}

function thumbAt({ x, y }: Point): Point {
  // The middle lands on (170, 200) and a full push along x on (290, 200), both times the screen's
  // scale.
  return { x: (170 + x * THUMB_REACH) * screen.scale, y: (200 + y * THUMB_REACH) * screen.scale };
}
