/*
 * Checks what pets do with a full gauge, what their passive skills give, and how both show and
 * sound. Most tests enter through `enterWithPet`, where the gauge does not fill with time, so
 * `fire` decides when the skill starts and gauge values can be compared exactly. With an attack of
 * 100 the damage numbers read as percentages. The last test plays a real stage instead, because it
 * needs the bag and the settlement.
 */
import { expect, test } from 'vitest';
import { SOUND_ID } from '@/config/Const';
import { AudioSource } from '@/engine/audio/AudioSource';
import { director } from '@/engine/director';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { CustomPowerBar } from '@/screens/battle/hud/CustomPowerBar';
import { startGame } from '../../tools/headless/startGame';
import { enterIn } from '../battle/enter';
import { takeItems } from '../screens/taps';
import { adoptPet } from '../systems/growHero';
import { present } from '../systems/startManagers';
import { enterWithPet, give, lostBy } from './ground';

test.each([
  ['the flash', 'pet_1', 400, undefined],
  ['the fire', 'pet_2', 160, 'DEBUFF_BURN'],
  ['the sword dance', 'pet_5', 240, 'DEBUFF_EASY_INJURED_RATIO'],
])('%s waits for an enemy, strikes, and sends the pet back to the hero', async (_name, petId, damage, debuff) => {
  const { game, hero, pet, fire, summon, shown } = await enterWithPet(petId);
  // The gauge is full before there is anybody to hit, so the skill has to be kept until the
  // monster arrives.
  fire();
  game.step(1);
  const monster = await summon(200);
  // Only numbers without a kind are added up; the ticks of the burn are shown as `BURN` and would
  // spoil the sum.
  expect(shown.reduce((sum, [kinds, value]) => sum + (kinds === '' ? value : 0), 0)).toBe(damage);
  expect(monster.buffSystem.buffs.at(0)?.entryId).toBe(debuff);
  game.step(3);
  expect([pet.bShowTop, pet.bShowBloodBar, pet.bSkilling]).toEqual([false, true, false]);
  // Its place is 100 to the left of the hero.
  expect(pet.x - hero.x).toBeCloseTo(-100, 0);
  expect(game.errors).toEqual([]);
});

test('the sword dance strikes in step with the pet, and its last cut lands when two thirds are over', async () => {
  const { game, pet, fire, summon } = await enterWithPet('pet_5');
  const monster = await summon(200);
  fire();
  await game.until(() => pet.bSkilling);
  let [cutting, dancing] = [0, 0];
  while (pet.bSkilling) {
    game.step();
    dancing += 1;
    // The whole dance deals 240, so this counts the frames before its last cut has landed. Divided
    // by all frames of the dance it gives the share, which may differ from 0.69 by 0.05.
    if (lostBy(monster) < 240) cutting += 1;
  }
  expect(cutting / dancing).toBeCloseTo(0.69, 1);
});

test('the blizzard hits at its intervals within its range, and freezes', async () => {
  const { game, pet, fire, summon, learn } = await enterWithPet('pet_4');
  // The two stand just on either side of the edge of the blizzard's range.
  const [inside, outside] = [await summon(590), await summon(610)];
  learn(pet, 'SKILL_BAO_FENG_XUE', 1, 0.5, 3.2, 1, 0.4);
  fire();
  game.step(1.2);
  expect(inside.freezeDuration).toBeGreaterThan(0);
  game.step(4);
  // In 3.2 seconds there is room for three hits at intervals of one second, each 0.4 of the attack
  // of 100: 3 * 40 = 120.
  expect([lostBy(inside), lostBy(outside), pet.bSkilling]).toEqual([120, 0, false]);
});

test('the flash spares a target that has died meanwhile', async () => {
  const { game, fire, summon } = await enterWithPet('pet_1');
  const monster = await summon(200);
  fire();
  game.step(0.5);
  // The flash is already under way, but its numbness has not been dealt out yet.
  monster.hp = 0;
  game.step(1);
  expect(monster.paralysisDuration).toBe(0);
});

test('a pet whose figure cannot load strikes all the same, and is left with no flag set', async () => {
  const readFile: typeof readBuiltFile = file => {
    // Only this pet's files fail to load; everything else is read as usual, so the battle itself
    // starts normally.
    if (file.includes('pet-panda')) throw new Error('offline');
    return readBuiltFile(file);
  };
  const { game, pet, fire, summon } = await enterWithPet('pet_2', [], { readFile });
  const monster = await summon(100);
  game.step(2);
  // This makes sure that the figure is really missing, and that the strike below does without its
  // animation.
  expect(pet.petAvatar?.isResourceLoaded()).toBe(false);
  fire();
  game.step(0.5);
  expect([pet.bShowTop, pet.bShowBloodBar, pet.tempTargetPos]).toEqual([false, true, null]);
  expect(monster.buffSystem.buffs).toHaveLength(1);
});

test('the opening skills act once: power for the pet, a shield and more damage for the hero', async () => {
  const { hero, pet } = await enterWithPet('pet_1', ['petSkill_4_1', 'petSkill_4_2', 'petSkill_5_1', 'petSkill_11_3']);
  expect(pet.getFinalSkillPower()).toBeGreaterThanOrEqual(60);
  // Power given twice would come to 120 or more, so the upper bound proves that the opening skills
  // acted once.
  expect(pet.getFinalSkillPower()).toBeLessThan(90);
  expect(hero.getShield()).toBeGreaterThan(0);
  expect(hero.DAMAGE_INCREASE).toBe(0.06);
});

test("full gauges stack the hero's damage up to a limit, and lengthen his combos", async () => {
  const { hero, fire } = await enterWithPet('pet_1', ['petSkill_3_1', 'petSkill_6_3']);
  const board = present(hero.markSystem);
  const tapDefence = () => board.triggerSkill(board.curMarkTypes.indexOf('DEFENCE'), 1);
  fire();
  tapDefence();
  // After a full gauge a single mark counts as a combo of two, which brings the plates with their
  // rebound. The next tap is a plain single again and brings the shield.
  expect([hero.REBOUND_RATIO > 0, hero.getShield() > 0]).toEqual([true, false]);
  tapDefence();
  expect(hero.getShield()).toBeGreaterThan(0);
  // With the first one this makes five full gauges, and the bonus still stands at 0.15.
  for (let gauge = 0; gauge < 4; gauge++) fire();
  expect(hero.QIANG_GONG_DAMAGE_INCREASE).toBeCloseTo(0.15);
});

test("the pet's skill feeds the hero's gauge, the end of his rage feeds the pet's, and he heals meanwhile", async () => {
  const { game, hero, pet, fire, summon } = await enterWithPet('pet_1', [
    'petSkill_1_2',
    'petSkill_2_3',
    'petSkill_7_3',
  ]);
  await summon(200);
  hero.hp = 500;
  fire();
  game.step(2);
  expect([hero.markSystem?.getFinalSkillPower(), hero.hp]).toEqual([10, 506]);
  hero.addExtraSoulAttachTime(0.5);
  // The rage lasts half a second, so its end falls within this step. The pet's gauge was emptied
  // by its skill, and the 30 come from that end alone.
  game.step(1);
  expect(pet.getFinalSkillPower()).toBe(30);
});

test("the bar over the pet shows its gauge, which the pet's rampage speed fills faster", async () => {
  const { game, pet } = await enterWithPet('pet_1');
  give(pet, { RAMPAGE_SPEED: 0.5 });
  pet.addFinalSkillPower(0.4 * pet.getFinalSkillNeedPower());
  game.step();
  const bar = game.panel('PanelGame').nodeBloodBarRoot.children.find(child => child instanceof CustomPowerBar);
  // A gain of 0.4 of the gauge grows by the rampage speed of 0.5: 0.4 * 1.5 = 0.6, shown as about
  // 60.
  expect(bar?.progressBarPower.value).toBeCloseTo(60, -1);
});

test.each([
  ['the blizzard', 'pet_4', SOUND_ID.pet3ExSkill],
  ['the fire', 'pet_2', SOUND_ID.pet4ExSkill],
])('%s is silent behind the bag, sounds again after it, and ends with the battle', async (_name, petId, soundId) => {
  const game = await startGame({ stage: 3 });
  adoptPet(petId);
  await takeItems(game);
  const { battle, hero } = await enterIn(game, 3);
  const isHeard = () =>
    director.scene.getComponentsInChildren(AudioSource).some(source => source.node.name === soundId && source.playing);
  await game.until(() => hero.pet?.petAvatar?.isResourceLoaded());
  // Far more than a gauge needs, as this pet keeps its own configuration.
  hero.pet?.addFinalSkillPower(1e6);
  // The sound must be heard first, or the silence behind the bag would prove nothing.
  await game.until(isHeard);
  await game.tap('CC_buttonBag');
  expect(isHeard()).toBe(false);
  game.panel('PanelGameBag').onClickButtonContinue();
  game.step(0.1);
  expect(isHeard()).toBe(true);
  battle.roleDie();
  await game.until(() => game.panels.includes('PanelGameSettlement'));
  expect(isHeard()).toBe(false);
});
