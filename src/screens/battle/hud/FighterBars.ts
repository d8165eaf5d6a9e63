/*
 * Hands out bars from pools to fighters that need them and collects them again when they don't.
 * Each update first offers bars to the fighters of the battle, then refreshes all bars in use and
 * releases the finished ones. Placement is a separate pass, follow, which reads the camera and the
 * visibility settled by update.
 */
import type { FightActor } from '@/battle/fight/FightActor';
import type { Pet } from '@/battle/fight/pets/Pet';
import { Role } from '@/battle/fight/roles/Role';
import type { GameController } from '@/battle/stage/GameController';
import { GAME_MODE } from '@/config/Const';
import type { Point } from '@/engine/math/Vec2';
import type { PanelGame } from '@/screens/battle/PanelGame';
import type { ActorBar } from './ActorBar';
import { CustomBloodBar } from './CustomBloodBar';
import { CustomPowerBar } from './CustomPowerBar';
import { WidgetPool } from './WidgetPool';

const ON_THE_HEAD: Point = { x: 0, y: 0 };
const ABOVE_THE_HEAD: Point = { x: 0, y: 30 };

/** The bars of one kind that are in use, one for each fighter. */
class Bars<Owner extends FightActor> {
  private readonly shown: ActorBar<Owner>[] = [];
  /**
   * Mirrors the owners of the bars in shown, so that a repeated offer is turned down without a
   * search.
   */
  private readonly owners = new Set<Owner | null>();

  constructor(
    private readonly panel: PanelGame,
    private readonly pool: WidgetPool<ActorBar<Owner>>,
  ) {}

  give(owner: Owner, offset: Point): void {
    // A bar for a fighter without a resNode would be released again in the same update.
    if (this.owners.has(owner) || !owner.resNode) return;
    const bar = this.pool.take(this.panel.nodeBloodBarRoot);
    bar.fillData(owner, offset);
    this.owners.add(owner);
    this.shown.push(bar);
  }

  update(dt: number): void {
    let kept = 0;
    for (const bar of this.shown) {
      bar.tryUpdate(dt);
      // Closes gaps in place: if the second of three bars is done, the third moves to index 1 and
      // the length becomes 2. The write position never passes the read position, so no bar is
      // skipped.
      if (bar.isInUse()) this.shown[kept++] = bar;
      else this.release(bar);
    }
    this.shown.length = kept;
  }

  follow(): void {
    for (const bar of this.shown) bar.follow(this.panel.camera);
  }

  private release(bar: ActorBar<Owner>): void {
    // Must come before the actor is cleared, since the bar's actor is the key. A key left behind
    // would deny that fighter a new bar.
    this.owners.delete(bar.actor);
    bar.actor = null;
    this.pool.put(bar);
  }
}

/** Keeps a blood bar over every fighter in view and a power bar over every pet. */
export class FighterBars {
  private readonly curShowBloodBars: Bars<FightActor>;
  private readonly curShowPowerBars: Bars<Pet>;
  private readonly inView: FightActor[] = [];

  constructor(panel: PanelGame) {
    const customBloodBarPool = new WidgetPool<ActorBar<FightActor>>(CustomBloodBar);
    const customPowerBarPool = new WidgetPool<ActorBar<Pet>>(CustomPowerBar);
    this.curShowBloodBars = new Bars(panel, customBloodBarPool);
    this.curShowPowerBars = new Bars(panel, customPowerBarPool);
  }

  update(battle: GameController, dt: number): void {
    if (battle.MODE === GAME_MODE.PVP) {
      this.giveBars(battle.role);
      this.giveBars(battle.roleEnemy);
    } else {
      for (const fighter of battle.getAllShowFightActors(this.inView)) this.giveBars(fighter);
    }
    // Runs after the offers, so a new bar gets its first refresh in the same frame.
    this.curShowBloodBars.update(dt);
    this.curShowPowerBars.update(dt);
  }

  follow(): void {
    this.curShowBloodBars.follow();
    this.curShowPowerBars.follow();
  }

  private giveBars(fighter: FightActor | null): void {
    // The dead are still turned away here, or their bars would be taken and released over and
    // over.
    if (!fighter || fighter.bDead) return;
    const bHero = fighter instanceof Role;
    // A monster's bar would stay hidden until its first wound.
    if (!bHero && fighter.hp >= fighter.HP) return;
    this.curShowBloodBars.give(fighter, bHero ? ON_THE_HEAD : ABOVE_THE_HEAD);
    // Only a hero's pet gets a power bar, and it is offered apart from the hero's own bar, with
    // its own owner and life.
    if (bHero && fighter.pet) this.curShowPowerBars.give(fighter.pet, ON_THE_HEAD);
  }
}
