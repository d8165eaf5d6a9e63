// No row of the game names these classes, so each test adds the rows and registers what it needs.
import { expect, test } from 'vitest';
import { SPARE_BUFFS } from '@/battle/fight/buffs/attributeBuffs';
import { BuffSystem } from '@/battle/fight/buffs/BuffSystem';
import { type SkillClass, SkillSystem } from '@/battle/fight/skills/SkillSystem';
import { BulletArrow } from '@/battle/fight/spare/BulletArrow';
import {
  SkillGLGreatSwordDescent,
  SkillGLShieldActivation,
  SkillGLWhirlwindSlash,
} from '@/battle/fight/spare/cooldownSkills';
import { FlySword } from '@/battle/fight/spare/FlySword';
import { SkillGLLeapSlash } from '@/battle/fight/spare/SkillGLLeapSlash';
import { SkillHeavyBlow } from '@/battle/fight/spare/SkillHeavyBlow';
import { SkillGLEndurance, SkillGLHeavenlyPunishment } from '@/battle/fight/spare/sparePassives';
import { GameController } from '@/battle/stage/GameController';
import { DETECTION_GROUP } from '@/config/Const';
import { db } from '@/config/db';
import { present } from '../systems/startManagers';
import { enterGround, give, lostBy } from './ground';

/**
 * Writes two rows under one id: the entry row, whose `logic` points to itself, and the logic row,
 * whose `script` has to be the name that a class is registered under. Object.assign puts them into
 * the live tables, so a second call with the same id replaces both rows.
 */
function addEntry(id: string, script: string, runtimeCategory: 'SKILL' | 'BUFF', CD = 0): void {
  Object.assign(db.get_entry(), { [id]: { id, logic: id, desc: '', params: [], CD } });
  Object.assign(db.get_entry_logic(), { [id]: { id, category: 'RUNTIME', runtimeCategory, script } });
}

/** A hero who has that skill, with a cooldown of three seconds. */
async function enterWith(skillClass: SkillClass, ...params: number[]) {
  // The ground comes first, then the classes and rows, and learning comes last, because by then
  // `SPARE` has to lead from its entry through its logic row to the class under test. What `learn`
  // returns is handed on as `trigger`, which a test calls to set the skill off.
  const ground = await enterGround();
  for (const [name, buff] of Object.entries(SPARE_BUFFS)) BuffSystem.registerBuffClass(name, buff);
  addEntry('BUFF_FINAL_SKILL_REAL_HURT_RATIO', 'BuffFinalSkillRealHurtRatio', 'BUFF');
  addEntry('BUFF_MOVEMENT_SPEED_BONUS', 'BuffMovementSpeedBonus', 'BUFF');
  SkillSystem.registerSkillClass('Spare', skillClass);
  addEntry('SPARE', 'Spare', 'SKILL', 3);
  return { ...ground, trigger: ground.learn(ground.hero, 'SPARE', ...params) };
}

test('endurance heals at its interval, and no more than is missing', async () => {
  const { game, hero, shown } = await enterWith(SkillGLEndurance, 1, 0.1);
  hero.hp = 850;
  // Three intervals of one second fit into 3.5 seconds, yet two heals are shown: 850 + 100 = 950,
  // then the 50 that are left up to 1000, then nothing at full health.
  game.step(3.5);
  expect(shown.map(([, value]) => value)).toEqual([100, 50]);
});

test('the punishment takes new parameters in place of the old', async () => {
  const { hero, learn } = await enterWith(SkillGLHeavenlyPunishment, 0.2);
  // Learns the same id again on the same hero. Adding up the parameters would give 0.5, so 0.3
  // shows that the old value was taken off first.
  learn(hero, 'SPARE', 0.3);
  expect(hero.FINAL_SKILL_REAL_HURT_RATIO).toBe(0.3);
});

test('the great sword grows with what its target has lost', async () => {
  const { game, summon, trigger, shown } = await enterWith(SkillGLGreatSwordDescent, 2, 3);
  // Lowering `hp` directly is no hit, so the skill's own damage stays the single entry in `shown`.
  (await summon(300)).hp = 5000;
  trigger();
  game.step(1);
  expect(shown).toEqual([['FINAL_SKILL', 300]]);
});

test('the shield lasts its seconds', async () => {
  const { game, hero, trigger } = await enterWith(SkillGLShieldActivation, 0.4, 2);
  trigger();
  // 1.9 seconds fall just inside the two that the skill was given, and the next 0.2 lead just past
  // them.
  game.step(1.9);
  expect(hero.DAMAGE_REDUCTION).toBe(0.4);
  game.step(0.2);
  expect(hero.DAMAGE_REDUCTION).toBe(0);
});

test('the whirling slash hits at its intervals, and takes no trigger meanwhile', async () => {
  const { game, summon, trigger } = await enterWith(SkillGLWhirlwindSlash, 0.5, 2, 2.2);
  const monster = await summon(300);
  trigger();
  // At 1.2 seconds the slash, which lasts 2.2, is still turning, so the next trigger must be
  // dropped. Four intervals of 0.5 fit into 2.2 seconds, and 800 is what four hits of 200 come to.
  game.step(1.2);
  trigger();
  game.step(3);
  expect(lostBy(monster)).toBe(800);
});

test('the leap waits for a near enemy, lands before it, and must cool down', async () => {
  const { game, hero, summon, trigger } = await enterWith(SkillGLLeapSlash, 0.5, 2);
  trigger();
  game.step(1);
  // With no enemy near, the hero keeps the raised speed: 240 with a bonus of 0.5 gives 360. The
  // return to 240 therefore serves below as the sign that the leap has begun.
  expect(hero.SPEED).toBe(360);
  const monster = await summon(400);
  await game.until(() => hero.SPEED === 240);
  // This trigger falls into the cooldown, so the speed stays at 240 and the damage at one hit. The
  // next one comes 1 + 2.5 = 3.5 seconds later, past the three seconds of the row.
  trigger();
  game.step(1);
  expect([monster.x - hero.x, lostBy(monster), hero.SPEED]).toEqual([150, 200, 240]);
  game.step(2.5);
  trigger();
  expect(hero.SPEED).toBe(360);
});

test('the heavy blow hits with each shape of its row', async () => {
  const { game, summon, trigger, shown } = await enterWith(SkillHeavyBlow);
  // Gives [0.3, 'Role_SKILL_1', 1] and [0.6, 'Role_SKILL_1', 2]. The last number scales the hit,
  // hence 100 and then 200 in the order of the shares.
  const detectionProgress = [0.3, 0.6].map((share, index) => [share, 'Role_SKILL_1', index + 1]);
  Object.assign(db.get_collision_detection_db(), { HeavyBlow_01: { detectionProgress } });
  await summon(60);
  trigger();
  game.step(3);
  expect(shown.map(([, value]) => value)).toEqual([100, 200]);
});

test('an arrow cannot be thrown back', async () => {
  const { game, battle, hero, summon } = await enterGround();
  const thrower = await summon(250, {}, 'thrower');
  // A hero with this ratio would send a shot back, so losing health at all is what proves that the
  // arrow came through.
  give(hero, { REBOUND_RATIO: 1 });
  GameController.registerFightActorClass('BulletArrow', BulletArrow);
  // The group and the prefab stand after the spread, since they have to replace the thrower's own
  // values.
  const attributes = {
    ...thrower.getBaseAttribute(),
    DETECTION_GROUP: DETECTION_GROUP.ENEMY_FLYER,
    PREFAB_URL: 'game/fx/shot/leaf',
  };
  present(battle.createBullet(thrower, { name: 'BulletArrow' }, attributes, [], thrower)).flyAt(hero);
  await game.until(() => lostBy(hero) > 0);
  expect(lostBy(hero)).toBe(50);
});

test('the middle flying sword lands on its target, shakes the screen and goes', async () => {
  const { game, battle, hero, summon } = await enterGround();
  const monster = await summon(200);
  // A bare object serves as the stage. The sword writes its shake into `ditheringInfo`, so a value
  // other than null is the proof.
  const stage = { ditheringInfo: null };
  const sword = battle.show(battle.adopt(new FlySword(hero, stage)));
  // The skeleton may not be there at first, hence the `?.`. The strike waits until this animation
  // plays.
  await game.until(() => sword.skeleton?.animation === 'xunhuan');
  sword.strike(monster, 2);
  await game.until(() => !sword.bCallerValid);
  expect([sword.x, sword.y]).toEqual([monster.x, monster.y]);
  expect(stage.ditheringInfo).not.toBeNull();
  expect(game.errors).toEqual([]);
});
