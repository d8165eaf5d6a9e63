/*
 * Fills the static registries of skills, buffs, fight actors and map actors, so that a class can
 * be found by a name or category instead of an import.
 */
import { BuffSystem } from '@/battle/fight/buffs/BuffSystem';
import { buffClasses, fightActorClasses, skillClasses } from '@/battle/fight/classes';
import { NormalMonster } from '@/battle/fight/monsters/NormalMonster';
import { SkillSystem } from '@/battle/fight/skills/SkillSystem';
import { ACTOR_CATEGORY } from '@/config/Const';
import { MapActorFactory } from './field/MapActorFactory';
import { Background } from './fixtures/Background';
import { BOX } from './fixtures/BOX';
import { DECORATE } from './fixtures/DECORATE';
import { GameController } from './GameController';
import { RuneItem } from './loot/RuneItem';

/** Names the classes that rows and map files ask for. It runs once, before the first battle. */
export class _ActorClassRegister {
  static init(): void {
    // The object's key becomes the registered name, here and in the next two loops, so renaming a
    // key changes the name that data has to use.
    for (const [name, skill] of Object.entries(skillClasses())) SkillSystem.registerSkillClass(name, skill);
    for (const [name, buff] of Object.entries(buffClasses())) BuffSystem.registerBuffClass(name, buff);
    for (const [name, shot] of Object.entries(fightActorClasses())) GameController.registerFightActorClass(name, shot);

    MapActorFactory.registerActorClass(ACTOR_CATEGORY.BACKGROUND, Background);
    MapActorFactory.registerActorClass(ACTOR_CATEGORY.MONSTER, NormalMonster);
    // Bosses share their class with ordinary monsters: a change to NormalMonster reaches both, and
    // instanceof can't tell them apart.
    MapActorFactory.registerActorClass(ACTOR_CATEGORY.BOSS, NormalMonster);
    MapActorFactory.registerActorClass(ACTOR_CATEGORY.DECORATE, DECORATE);
    MapActorFactory.registerActorClass(ACTOR_CATEGORY.BOX, BOX);
    MapActorFactory.registerActorClass(ACTOR_CATEGORY.RUNE, RuneItem);
  }
}
