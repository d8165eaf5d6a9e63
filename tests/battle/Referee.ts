/*
 * Wraps methods of a running battle to count payments, endings, begun skills and spent combos, and
 * compares the battle's state with fixed rules after each frame. It must be built before the fight
 * starts, since calls made earlier are not counted, and `watch` must then run once a frame.
 * Breaches go to `note`, which keeps the first of each kind in `faults`. States that are allowed
 * for a while go through `time` first, which reports them once their patience has run out.
 */
import { LifeEffect } from '@/battle/actor/effects/LifeEffect';
import { BulletBase } from '@/battle/fight/bullets/BulletBase';
import type { FightActor } from '@/battle/fight/FightActor';
import { MonsterBase } from '@/battle/fight/monsters/MonsterBase';
import type { GameController } from '@/battle/stage/GameController';
import { GAME_MODE } from '@/config/Const';
import { type BaseData, baseValue } from '@/systems/data/BatchData';

/** The battle seconds after which each of these has gone on for too long. */
const PATIENCE = { standstill: 20, ailment: 15, buff: 30, spentBuff: 0.5, shot: 8, corpse: 6, orphan: 4 };
type Trouble = keyof typeof PATIENCE;

/** The hit points that a fighter's attributes and buffs give him, without anything that he keeps. */
function maxHpOf({ buffSystem }: FightActor, base: Readonly<BaseData>): number {
  const factor = 1 + buffSystem.getHpMaxAdd();
  const ratio = (key: 'BASE_HP_RATIO' | 'FINAL_HP_RATIO' | 'PET_HP_RATIO') =>
    buffSystem.getAttribute(key, baseValue(base, key));
  // The buff factor enters three times: in both of these ratios and once more at the end, but not
  // in the pet's ratio. With HP 100, ratios of 0.5, 0.2 and 0.1, a factor of 1.1 and no other
  // buffs, this is 1.55 * 1.22 = 1.891, and the result 100 * 1.891 * 1.1 * 1.1 = 228.8.
  const raised = (1 + ratio('BASE_HP_RATIO') * factor) * (1 + ratio('FINAL_HP_RATIO') * factor);
  return buffSystem.getAttribute('HP', baseValue(base, 'HP') * raised * (1 + ratio('PET_HP_RATIO'))) * factor;
}

/** Watches a battle frame by frame for what must hold whatever happens in it. */
export class Referee {
  /** Each kind of fault once, with the time and the one whom it befell. */
  readonly faults = new Map<string, string>();
  private readonly since = new Map<object, Partial<Record<Trouble, number>>>();
  private readonly paid = new Set<number>();
  private spentCombos = 0;
  private begunSkills = 0;
  private ends = 0;
  private scene = '';
  private sceneMark = {};

  constructor(private readonly battle: GameController) {
    const { panel } = battle;
    // The originals are taken out before they are replaced and have lost their `this`, so each
    // wrapper passes it back with `call`. The wrappers only count and hand on, which leaves the
    // course of the battle as it was.
    const { onBattleEnd, triggerSkillName } = panel;
    const { tryDropItems } = battle;
    battle.tryDropItems = (monster, category) => {
      if (this.paid.has(monster.uuid)) this.note('paid twice', monster.id);
      this.paid.add(monster.uuid);
      tryDropItems.call(battle, monster, category);
    };
    panel.onBattleEnd = () => {
      this.ends += 1;
      if (this.ends > 1) this.note('ended twice', '');
      onBattleEnd.call(panel);
    };
    panel.triggerSkillName = (role, icon) => {
      if (role === battle.role) this.begunSkills += 1;
      triggerSkillName.call(panel, role, icon);
    };
    for (const mark of battle.getMarks()) {
      const { eliminate } = mark;
      mark.eliminate = (count, tapped, onDone) => {
        // Counts only the call on the mark that was itself tapped, so marks that go along with it
        // do not add to the number of combos.
        if (tapped === mark) this.spentCombos += 1;
        eliminate.call(mark, count, tapped, onDone);
      };
    }
  }

  /** After each frame. */
  watch(): void {
    const { battle } = this;
    for (const actor of battle.registry.actorsMap.values()) {
      if (actor instanceof LifeEffect && actor.active) {
        // An effect that follows nobody yields undefined here, which is not false, and so is no
        // orphan.
        this.time(actor, 'orphan', actor.param.followActor?.bCallerValid === false, actor.param.prefab);
      }
    }
    for (const fighter of battle.registry.fighters) {
      if (fighter.bCallerValid) this.watchFighter(fighter);
    }
    if (battle.MODE !== GAME_MODE.PVP) this.watchMarks();
    this.watchCamera();
    this.watchProgress();
  }

  private watchFighter(fighter: FightActor): void {
    const { hp, x, y, aside, scaleX, opacity, buffSystem, active } = fighter;
    const who = `${fighter.name} ${fighter.id}`;
    const maxHp = maxHpOf(fighter, fighter.getBaseAttribute() ?? {});
    // One sum tests them all: a single NaN or infinite term makes the whole sum not finite.
    if (!Number.isFinite(x + y + aside.x + aside.y + scaleX + opacity + fighter.getShield()))
      this.note('no number', who);
    if (fighter instanceof BulletBase) {
      this.time(fighter, 'shot', active, who);
      return;
    }

    if (Math.abs(fighter.HP - maxHp) > 1e-6 * maxHp)
      this.note('outdated maximum', `${who}: ${fighter.HP}, not ${maxHp}`);
    // Put as a negation so that NaN is a fault too, since comparisons with it are false. The small
    // margin forgives rounding.
    if (!(hp >= 0 && hp <= maxHp * (1 + 1e-6))) this.note('impossible life', `${who}: ${hp} of ${maxHp}`);
    if (fighter instanceof MonsterBase) {
      this.time(fighter, 'corpse', active && fighter.bDead && !this.battle.bEnded, who);
      if (fighter.bFelled && !fighter.bDead) this.note('risen', who);
    }
    this.time(fighter, 'ailment', active && fighter.bHelpless, who);
    for (const buff of buffSystem.buffs) {
      // The buff itself is the bearer, so several buffs on one fighter have separate clocks.
      this.time(buff, 'buff', buff.life > 0, `${who}: ${buff.buffId}`);
      this.time(buff, 'spentBuff', active && !buff.bAlive, `${who}: ${buff.buffId}`);
    }
  }

  /** Every combo that was tapped becomes a skill, but for those that still fly or wait for an enemy. */
  private watchMarks(): void {
    const board = this.battle.role?.markSystem;
    if (!board) return;

    // `Reflect.get` reads fields that the type does not let others see. With 5 combos spent and 3
    // skills begun, two effects in flight, or one and a running elimination, settle the account.
    const waiting = Reflect.get(board, 'willMarkEffs').length + Number(Reflect.get(board, 'bInEliminate'));
    if (this.spentCombos === this.begunSkills + waiting) return;
    this.note('lost marks', `${this.spentCombos} spent, ${this.begunSkills} begun, ${waiting} waiting`);
  }

  private watchCamera(): void {
    const { view, camera, role, cutscenes } = this.battle;
    if (!role || view.cameraFollowTarget !== role || view.bInManualCamera || cutscenes.ditheringInfo) return;

    // Near the edge of the map the camera cannot centre on him, so it is compared with the bounded
    // place and not with his own.
    const { x, y } = view.keepInBounds(role.position);
    const off = Math.hypot(camera.node.x - x, camera.node.y - y);
    if (!(off < 1)) this.note('camera astray', `by ${off}`);
  }

  private watchProgress(): void {
    const { role, killMonsterCount, registry, bEnded } = this.battle;
    if (!role) return;

    const fighters = [...registry.fighters].filter(fighter => !(fighter instanceof BulletBase));
    const life = fighters.reduce((sum, fighter) => sum + (fighter === role ? 0 : fighter.hp), 0);
    // Small steps are no progress: x 105 and 109 both round to 5, while 111 gives 6. His own hit
    // points are left out of `life`, so losing or regaining them does not count either.
    const scene = [Math.round(role.x / 20), Math.round(role.y / 20), killMonsterCount, life, role.bDead].join();
    // `time` tells bearers apart by identity, so a new empty object starts the standstill clock
    // from zero.
    if (scene !== this.scene) this.sceneMark = {};
    this.scene = scene;
    this.time(this.sceneMark, 'standstill', !bEnded, `at ${role.x}, ${role.y}: ${role.state}`);
  }

  /** Notes a trouble that has lasted for too long. */
  private time(bearer: object, trouble: Trouble, holds: boolean, who: string): void {
    const times = this.since.get(bearer) ?? {};
    const now = this.battle._curTime_;
    // The first moment is kept while the trouble holds and dropped once it stops, so that separate
    // spells do not add up. A shot active since second 10 is reported after second 18.
    times[trouble] = holds ? (times[trouble] ?? now) : undefined;
    this.since.set(bearer, times);
    if (now - (times[trouble] ?? now) > PATIENCE[trouble]) this.note(`endless ${trouble}`, who);
  }

  private note(kind: string, who: string): void {
    if (!this.faults.has(kind)) this.faults.set(kind, `${who} after ${this.battle._curTime_.toFixed(2)} s`);
  }
}
