/*
 * Creates the actors that appear during a battle: effects, overlays, bullets, a reviving elf and
 * summoned monsters. Each goes through the same two steps: adopt() ties it to this battle and
 * initialises it, then show() loads its resources and enters it in the registry. What an actor's
 * init() may need has to be set before adopt(). Bullet classes are looked up by name in a static
 * map, so they must be registered before the first shot.
 */
import type { Actor } from '@/battle/actor/Actor';
import type { EffectParam } from '@/battle/actor/effects/EffectParam';
import { EffSpine } from '@/battle/actor/effects/EffSpine';
import { LifeEffect } from '@/battle/actor/effects/LifeEffect';
import { BuffBarActor } from '@/battle/actor/overlays/BuffBarActor';
import { FlyShadow } from '@/battle/actor/overlays/FlyShadow';
import type { Point } from '@/battle/actor/Point';
import type { BulletBase } from '@/battle/fight/bullets/BulletBase';
import type { FightActor } from '@/battle/fight/FightActor';
import type { BulletOptions } from '@/battle/fight/FightBattle';
import type { MonsterBase } from '@/battle/fight/monsters/MonsterBase';
import { NormalTowerMonster } from '@/battle/fight/monsters/NormalTowerMonster';
import { NormalTrainingMonster } from '@/battle/fight/monsters/NormalTrainingMonster';
import { ReviveElf, type ReviveParams } from '@/battle/fight/roles/ReviveElf';
import type { Role } from '@/battle/fight/roles/Role';
import { ACTOR_CATEGORY, GAME_LAYER, GAME_MODE } from '@/config/Const';
import { tween } from '@/engine/tween/Tween';
import { log } from '@/foundation/log';
import type { BaseData, EntryData } from '@/systems/data/BatchData';
import { BattleField } from './BattleField';
import type { ActorClass } from './MapActorFactory';

const BULLET_FADE_SECONDS = 0.3;

/** The side of a battle that brings actors onto the map while it runs. */
export abstract class BattleSpawner extends BattleField {
  /**
   * Shared by all battles. Registering a name again replaces its class.
   */
  static readonly registedFightActorClass = new Map<string, ActorClass<BulletBase>>();

  static registerFightActorClass(name: string, fightActorClass: ActorClass<BulletBase>): void {
    this.registedFightActorClass.set(name, fightActorClass);
  }

  /** Makes an actor one of this battle's, and lets it read its configuration. */
  adopt<Adopted extends Actor>(actor: Adopted): Adopted {
    actor.controller = this;
    actor.layer = GAME_LAYER.MAIN_GAME;
    // Comes last, so that init() already finds the controller and the layer.
    actor.init();
    return actor;
  }

  /** Puts an adopted actor on the map, visible at once. */
  show<Shown extends Actor>(actor: Shown, bInQuadTree = true): Shown {
    actor.tryLoadRes();
    actor.active = true;
    actor.tryUpdateZIndex();
    this.mapActor(actor, bInQuadTree);
    return actor;
  }

  addEffect(param: EffectParam): LifeEffect {
    const effect = new LifeEffect('effect', 'effect', this.root);
    // Set before adopt(), so that the parameters are there when init() runs.
    effect.setParam(param);
    return this.show(this.adopt(effect));
  }

  addSpineEff(param: EffectParam): EffSpine {
    const effect = new EffSpine('EffSpine', 'EffSpine', this.root);
    effect.setParam(param);
    return this.show(this.adopt(effect));
  }

  addReviveElf(role: Role, params: ReviveParams): ReviveElf {
    // Joins the role's own parent rather than the root, so that the position copied below is meant
    // in the same coordinates.
    const elf = new ReviveElf(role, role.parent, params);
    elf.position = role.position;
    return this.show(this.adopt(elf));
  }

  addBuffBar(fighter: FightActor, offset: Point): BuffBarActor {
    return this.show(this.adopt(new BuffBarActor(fighter, offset, fighter.parent)));
  }

  addFlyShadow(actor: Actor, params?: object): FlyShadow {
    const shadow = new FlyShadow(actor, actor.parent, params);
    shadow.position = actor.position;
    return this.show(this.adopt(shadow));
  }

  createBullet(
    position: Point,
    options: BulletOptions,
    baseAttributes: BaseData,
    entries: readonly EntryData[],
    attackSource: FightActor,
  ): BulletBase | undefined {
    // Only the name is required: it also serves as the id if none is given, and the bullet joins
    // the battle's root unless the options name another parent.
    const { name, category = ACTOR_CATEGORY.NONE, id = name, parent = this.root, uuid } = options;
    const bulletClass = BattleSpawner.registedFightActorClass.get(name);
    // Callers must be ready for undefined: a name without a class is logged and fires nothing.
    if (!bulletClass) {
      log.error('No bullet class is registered as', name);
      return undefined;
    }

    const bullet = new bulletClass(name, category, id, parent, uuid);
    bullet.position = position;
    bullet.attackSource = attackSource;
    bullet.skillSource = options.skillSource ?? null;
    bullet.hitPrefab = options.hitPrefab ?? null;
    // Source, prefab and base attributes are in place before adopt() runs init(); the entries are
    // created only after it.
    bullet.setBaseAttribute(baseAttributes);
    this.adopt(bullet).createEntries(entries);
    if (!options.bIgnoreFadeIn) {
      // Set before the bullet is shown, so that it doesn't flash at full opacity. It reaches 1
      // after 0.3 seconds, but it is registered on the map at once and not when the fade ends.
      bullet.opacityScale = 0;
      tween<Actor>(bullet).to(BULLET_FADE_SECONDS, { opacityScale: 1 }).start();
    }
    return this.show(bullet);
  }

  /** Summons a monster that looks like the map's record `templateId`. None comes without that record, or its row. */
  addMonster(
    monsterId: string,
    templateId: string,
    position: Point,
    waveIdx: number,
    mode: GAME_MODE,
    stageId = 0,
  ): MonsterBase | undefined {
    // The template lends only its `actorResData`. The id, the position and the stage come from the
    // arguments.
    const template = this.stageMapJson.actors.find(record => record.id === templateId);
    if (!template) {
      log.error('The map has no monster to copy:', templateId);
      return undefined;
    }

    // The `mode` argument picks the class, not the battle's own MODE, and only the secret realm's
    // monster is told its wave.
    const monster =
      mode === GAME_MODE.SECRET_REALM
        ? new NormalTowerMonster('name', ACTOR_CATEGORY.MONSTER, monsterId, this.root, 0, waveIdx)
        : new NormalTrainingMonster('name', ACTOR_CATEGORY.MONSTER, monsterId, this.root);
    // These are set before adopt(), because init() runs there and decides whether the monster is
    // valid.
    monster.actorResData = template.actorResData;
    monster.position = position;
    monster.stageId = stageId;
    // An invalid monster never reaches show(), so it is not registered. The `false` keeps a valid
    // one out of the quad tree.
    return this.adopt(monster).bCallerValid ? this.show(monster, false) : undefined;
  }
}
