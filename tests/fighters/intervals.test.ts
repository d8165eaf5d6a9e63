/*
 * Runs skills that work over time at three battle speeds and expects the same outcome at each. The
 * tests set up their fighters first and raise the speed only then. They step the game by a span
 * divided by that speed, so the same stretch of battle time passes in every run.
 */
import { describe, expect, test } from 'vitest';
import { battleDebug } from '@/battle/stage/battleDebug';
import { enterGround, enterWithPet } from './ground';

describe.each([1, 1.5, 2])('at speed %s', speed => {
  const setSpeed = () => {
    battleDebug.gameTimeScale = speed;
  };

  test.each([
    ['a blizzard of five seconds', 'pet_4', ['SKILL_BAO_FENG_XUE', 0, 0, 5, 1, 1], '', 5],
    ['a burn of three seconds', 'pet_2', ['SKILL_BAO_LIE_HUO_YAN', 1, 0.1, 3], 'BURN', 3],
  ] as const)('%s keeps its last tick', async (_name, petId, [entryId, ...params], kind, ticks) => {
    const { game, battle, pet, fire, summon, learn, shown } = await enterWithPet(petId);
    await summon(200);
    learn(pet, entryId, ...params);
    setSpeed();
    fire();
    game.step(7 / speed);
    expect([battle.timeScale, shown.filter(([kinds]) => kinds === kind).length]).toEqual([speed, ticks]);
  });

  test('a whirlwind hits at once and at every interval, and the next one keeps the beat', async () => {
    const { game, summon, hero, learn, shown } = await enterGround();
    await summon(100);
    const whirl = learn(hero, 'SKILL_ATTACK_3', 1, 0.4, 300, 4);
    setSpeed();
    whirl();
    whirl();
    game.step(9 / speed);
    // A whirl of 4 seconds with a beat of 0.4 has 10 intervals. The second whirl follows without
    // an opening hit of its own: 1 + 10 + 10 = 21.
    expect(shown).toHaveLength(21);
  });

  test('the leaves heal at every interval, the last included', async () => {
    const { game, hero, learn } = await enterGround();
    hero.hp = 500;
    setSpeed();
    learn(hero, 'SKILL_RECOVER_2', 3, 1, 0.05, 0.2)();
    game.step(5 / speed);
    // Three ticks, each 0.05 of his 1000 hit points, add 150 to the 500.
    expect(hero.hp).toBe(650);
  });

  test('the fire reaches a target that stands far above the pet', async () => {
    const { game, pet, fire, summon } = await enterWithPet('pet_2');
    const monster = await summon(300);
    monster.y = pet.y + 600;
    setSpeed();
    fire();
    game.step(2 / speed);
    expect(monster.buffSystem.buffs.at(0)?.entryId).toBe('DEBUFF_BURN');
  });
});
