/*
 * Tries the hero's skills one by one on the training ground, and then the board of marks that sets
 * them off. `learn` gives a skill exact parameters and answers its trigger, so the results can be
 * worked out from the hero's round numbers: 1000 hit points, an attack of 100, a critical damage
 * of 2. The list `shown` keeps the damage numbers in the order they appear, which is also how the
 * order of effects is checked. Tests of the board put on all rune stones where its marks have to
 * fire skills.
 */
import { describe, expect, test } from 'vitest';
import { attackBy } from '@/battle/fight/damage/AttackInfo';
import { battleDebug } from '@/battle/stage/battleDebug';
import { wearAllRuneStones } from '../systems/growHero';
import { present } from '../systems/startManagers';
import { enterGround, give, lostBy } from './ground';

describe('attack skills', () => {
  test('the heavy cut is critical once for each enemy, and owed cuts follow one another', async () => {
    const { game, hero, summon, learn, shown } = await enterGround();
    hero.curAttackEnemy = await summon(80);
    const cut = learn(hero, 'SKILL_ATTACK_1', 3, 'TRUE', 1, 5);
    cut();
    // The first cut is still running, so this one is owed and has to follow it.
    cut();
    game.step(2);
    // A cut deals 3 * 100 = 300. The critical one is multiplied by 3, his own 2 and 1 from the
    // skill. The same enemy does not suffer a second critical.
    expect(shown).toEqual([
      ['CRITICAL', 900],
      ['', 300],
    ]);
    expect([hero.markSystem?.getFinalSkillPower(), hero.bSkillingAttack]).toEqual([10, false]);
  });

  test('a heavy cut that finds nobody leaves no critical behind', async () => {
    const { game, hero, summon, learn } = await enterGround();
    const monster = await summon(80);
    hero.curAttackEnemy = monster;
    learn(hero, 'SKILL_ATTACK_1', 3, 'TRUE', 1)();
    game.step(0.2);
    // The critical is lent to him before the blow lands, so it has to be taken back even when the
    // blow finds no target.
    expect(hero.CRITICAL_RATIO).toBe(1);
    monster.hp = 0;
    game.step(1);
    expect([hero.CRITICAL_RATIO, hero.CRITICAL_DAMAGE, hero.bSkillingAttack]).toEqual([0, 2, false]);
  });

  test('the double cut dashes up to an enemy just out of reach, and splashes those near it', async () => {
    const { game, hero, summon, learn } = await enterGround();
    const enemies = [await summon(150), await summon(280), await summon(320)];
    learn(hero, 'SKILL_ATTACK_2', 2, 0, 0, 2)();
    game.step(1);
    // The first takes 2 * 100. The second stands 130 from it and gets a splash of 40; the third,
    // at 170, is too far away.
    expect(enemies.map(lostBy)).toEqual([200, 40, 0]);
    // He dashes from 150 to 109, just inside his range of 110.
    expect(enemies[0].x - hero.x).toBeCloseTo(109);
    expect(hero.markSystem?.getFinalSkillPower()).toBe(4);
  });

  test('the double cut waits for a target that has gone out of its reach', async () => {
    const { game, hero, summon, learn } = await enterGround();
    // At 190 the enemy is beyond the dash, while 150 is within it. The skill is kept meanwhile and
    // needs no second trigger.
    const monster = await summon(190);
    const start = hero.x;
    hero.curAttackEnemy = monster;
    learn(hero, 'SKILL_ATTACK_2', 2, 0, 0)();
    game.step(1);
    expect([hero.x, lostBy(monster)]).toEqual([start, 0]);
    monster.x = hero.x + 150;
    game.step(1);
    expect(lostBy(monster)).toBe(200);
  });

  test('a double cut that kills may strike again', async () => {
    const { game, hero, summon, learn } = await enterGround();
    // The strong one stands behind him, on the left. With a chance of 1 the kill of the weak one
    // always brings another strike, which has to turn to it.
    const [weak, strong] = [await summon(60, { HP: 100 }), await summon(-100)];
    learn(hero, 'SKILL_ATTACK_2', 2, 1, 0)();
    game.step(3);
    expect([weak.bDead, lostBy(strong)]).toEqual([true, 200]);
  });

  test('the whirlwind carries the hero into his enemies and leaves him as he was', async () => {
    const { game, hero, summon, learn } = await enterGround();
    const [near, far] = [await summon(100), await summon(500)];
    learn(hero, 'SKILL_ATTACK_3', 1, 0.5, 150, 5)();
    game.step(0.3);
    expect([lostBy(near), hero.SPEED]).toEqual([100, 360]);
    // With the near enemy gone, the hero has to travel to the far one while he whirls.
    near.hp = 0;
    game.step(5);
    // That is at least seven hits of 100, which he could not land from where he started.
    expect(lostBy(far)).toBeGreaterThanOrEqual(700);
    expect([hero.SPEED, hero.bSkillingAttack, hero.attackingSkillId]).toEqual([240, false, '']);
    expect(game.errors).toEqual([]);
  });
});

describe('defence skills', () => {
  test('the shield brings a parry, and both go after five seconds', async () => {
    const { game, hero, learn } = await enterGround();
    const raise = learn(hero, 'SKILL_DEFENCE_1', 0.3, 0.25);
    raise();
    game.step(1);
    // The shield is 0.3 of his 1000 hit points.
    expect([hero.getShield(), hero.PARRY]).toEqual([300, 0.25]);
    // Using up the shield ends the parry early. The second time both simply run out.
    hero.useShild(300);
    game.step(0.1);
    expect(hero.PARRY).toBe(0);
    raise();
    game.step(5.1);
    expect([hero.getShield(), hero.PARRY]).toEqual([0, 0]);
  });

  test('the plates do not stack, but last longer', async () => {
    const { game, hero, learn } = await enterGround();
    const raise = learn(hero, 'SKILL_DEFENCE_2', 0.3, 0.5);
    raise();
    game.step(3);
    raise();
    // This is 7.9 seconds after the first call and 4.9 after the second. The second call starts
    // the five seconds anew, so the plates go at 8, and their values stay those of a single call.
    game.step(4.9);
    expect([hero.DAMAGE_REDUCTION, hero.REBOUND_RATIO]).toEqual([0.3, 0.5]);
    game.step(0.2);
    expect([hero.DAMAGE_REDUCTION, hero.REBOUND_RATIO]).toEqual([0, 0]);
  });

  test('the bell lets nothing through, and turns its thorns into a shield', async () => {
    const { game, hero, summon, learn, shown } = await enterGround();
    const monster = await summon(60);
    learn(hero, 'SKILL_DEFENCE_3', 4, 0.5)();
    // The blow is dealt at once, without a step of the game, so the numbers can be read straight
    // away.
    monster.attack();
    // The thorns return 4 * 100 before the blow itself is shown with 0. Half of those 400 becomes
    // the shield once the bell is over.
    expect(shown).toEqual([
      ['THRON', 400],
      ['INVINCIBLE,NORML', 0],
    ]);
    game.step(5.1);
    expect(hero.getShield()).toBe(200);
  });
});

describe('recover skills', () => {
  test('the lotus heals and strengthens one blow', async () => {
    const { hero, summon, learn, shown } = await enterGround();
    const monster = await summon(60);
    learn(hero, 'SKILL_RECOVER_1', 0.1, 0.5)();
    for (const _blow of [1, 2]) hero.attackProcess(monster, attackBy(hero));
    // He heals 0.1 of 1000, and the number is shown although he has lost nothing. The first blow
    // gets half as much again, the second is plain.
    expect(shown).toEqual([
      ['HP_RESUME', 100],
      ['', 150],
      ['', 100],
    ]);
  });

  test('the spirit heals by its stacks, and raises the hero once, in a rage', async () => {
    const { game, hero, learn } = await enterGround();
    const call = learn(hero, 'SKILL_RECOVER_3', 0.4, 2);
    call();
    // The spirit has to be at his side before further calls count as stacks.
    await game.until(() => hero.reviveElf?.isInFollow() === true);
    hero.hp = 100;
    call();
    call();
    game.step(1.5);
    expect(hero.hp).toBeCloseTo(135);

    hero.hp = 0;
    await game.until(() => hero.isInSoulAttach());
    // He comes back with 0.4 of his 1000 hit points, and the rage lasts the 2 seconds of the
    // second parameter.
    expect(hero.hp).toBe(400);
    game.step(2.1);
    expect(hero.isInSoulAttach()).toBe(false);
    hero.hp = 0;
    // The spirit was used up by the first death, so even a long wait does not bring him back.
    game.step(8);
    expect(hero.bDead).toBe(true);
    expect(game.errors).toEqual([]);
  });

  test('a dead hero waits no longer for his spirit when it is called again', async () => {
    const { game, hero, learn } = await enterGround();
    const call = learn(hero, 'SKILL_RECOVER_3', 0.4, 2);
    const framesDead = async (bCallAgain: boolean) => {
      call();
      await game.until(() => hero.reviveElf?.isInFollow() === true);
      hero.hp = 0;
      let frames = 0;
      for (; hero.bDead; frames++) {
        // Calls on the first frame and on every sixtieth after it must neither delay nor hasten
        // the rise, so both runs have to count the same number of frames.
        if (bCallAgain && frames % 60 === 0) call();
        game.step();
      }
      return frames;
    };
    expect(await framesDead(true)).toBe(await framesDead(false));
  });
});

describe('thunder', () => {
  test('marks pile up and raise the damage, until the tenth bursts on all around', async () => {
    const { hero, summon, learn, shown } = await enterGround();
    const [target, beside, far] = [await summon(60), await summon(200), await summon(300)];
    learn(hero, 'SKILL_THUNDERBOLT', 1, 0.5);
    learn(hero, 'SKILL_THUNDER_MARK_STACKING', 10, 0.1);
    learn(hero, 'SKILL_THUNDER_BOOM', 3, 4);
    for (let blow = 0; blow < 9; blow++) hero.attackProcess(target, attackBy(hero));
    // These belong to the ninth blow. It meets 8 marks and deals 100 * 1.8 = 180; its bolt adds
    // the ninth mark and deals 50 * 1.9 = 95.
    expect(shown.slice(-2)).toEqual([
      ['', 180],
      ['', 95],
    ]);
    expect(lostBy(beside)).toBe(0);
    hero.attackProcess(target, attackBy(hero));
    // The tenth mark sets off the burst and clears them all. It deals 4 * 100 to the one 140 away
    // from the target and misses the one at 240.
    expect([target.thunderMarkNum, lostBy(beside), lostBy(far)]).toEqual([0, 400, 0]);
  });

  test('no bolt strikes whom the blow has killed, and life is stolen once', async () => {
    const { hero, summon, learn, shown } = await enterGround();
    const monster = await summon(60, { HP: 100 });
    learn(hero, 'SKILL_THUNDERBOLT', 1, 0.5);
    give(hero, { HPSTEAL: 0.01 });
    hero.attackProcess(monster, attackBy(hero));
    // The bolt has a chance of 1, so only the death of its target can have kept it away. The 10
    // are 0.01 of the hero's 1000 hit points.
    expect(shown).toEqual([
      ['', 100],
      ['HP_STEAL', 10],
    ]);
  });

  test('the chain jumps twice at most, and never back', async () => {
    const { hero, summon, learn } = await enterGround();
    // The gaps are 100, 100 and 80, all within the chain's 120. Only the limit of two jumps spares
    // the last one.
    const row = [await summon(60), await summon(160), await summon(260), await summon(340)];
    for (const monster of row) monster.addThunderMark();
    learn(hero, 'SKILL_THUNDER_ELECTRIC_CHAIN', 0.3, 120);
    hero.attackProcess(row[0], attackBy(hero));
    // A jump deals 0.3 * 100. The first monster keeps to the 100 of the blow, so nothing came back
    // to it.
    expect(row.map(lostBy)).toEqual([100, 30, 30, 0]);
  });

  test('a numbed monster holds still for a second', async () => {
    const { game, hero, summon, learn } = await enterGround();
    const monster = await summon(60);
    learn(hero, 'SKILL_THUNDERBOLT', 1, 0);
    learn(hero, 'SKILL_THUNDER_NUMB', 1, 60);
    hero.bCanEnemyAttack = true;
    hero.attackProcess(monster, attackBy(hero));
    // The numbness ends after one second, but the monster's own swing takes time as well, so at
    // 1.2 seconds nothing has landed yet.
    game.step(1.2);
    expect(lostBy(hero)).toBe(0);
    game.step(0.5);
    expect(lostBy(hero)).toBe(50);
  });

  test.each([1, 2])('a bolt numbs again only when its rest is over, at speed %i', async speed => {
    const { game, hero, summon, learn } = await enterGround();
    battleDebug.gameTimeScale = speed;
    const monster = await summon(60);
    learn(hero, 'SKILL_THUNDERBOLT', 1, 0);
    learn(hero, 'SKILL_THUNDER_NUMB', 1, 180);
    const numbsAfter = (seconds: number) => {
      game.step(seconds / speed);
      hero.attackProcess(monster, attackBy(hero));
      return monster.bHelpless;
    };
    // The blows fall at 0, 2.9 and 3.1 seconds of battle time, and the rest ends at 3. The first
    // numbness is long over at 2.9, so being helpless would mean a new one.
    expect([0, 2.9, 0.2].map(numbsAfter)).toEqual([true, false, true]);
  });

  test("the call adds its chance to the bolt's own, for as long as he has it", async () => {
    const { hero, summon, learn, shown } = await enterGround();
    // Two rounds of 200 blows with their bolts would kill an ordinary dummy of 10000.
    const monster = await summon(60, { HP: 1e6 });
    const boltsIn200Blows = () => {
      for (let blow = 0; blow < 200; blow++) hero.attackProcess(monster, attackBy(hero));
      // Each blow shows one number and each bolt another, so what exceeds 200 is bolts. Emptying
      // the list lets the next round count from nothing.
      return shown.splice(0).length - 200;
    };
    learn(hero, 'SKILL_THUNDERBOLT', 0.5, 1);
    const call = present(hero.createEntry({ entryId: 'SKILL_THUNDER_EXTRA_RATIO', params: ['0.5'] }));
    expect(boltsIn200Blows()).toBe(200);
    hero.removeEntry('SKILL_THUNDER_EXTRA_RATIO', call);
    // With the call the chance is 0.5 + 0.5 = 1. Without it about 100 bolts are expected, and 140
    // is far enough above that for chance not to break the test.
    expect(boltsIn200Blows()).toBeLessThan(140);
  });
});

describe('the mark board', () => {
  test('a tap gathers a combo and fires its skill once the marks have met', async () => {
    const { game, hero } = await enterGround(wearAllRuneStones);
    const board = present(hero.markSystem);
    await game.until(() => board.curMarks.every(mark => mark.bWaitingClick));
    // Marks 1 and 2 form a combo of two in defence; the others are of another kind, so the combo
    // cannot grow.
    for (const mark of board.curMarks)
      Object.assign(mark, { type: mark.markIdx === 1 || mark.markIdx === 2 ? 'DEFENCE' : 'HP' });
    board.doClickMark(2);
    // A tap while the combo is still gathering is ignored, so marks 3 and 4 go on waiting.
    board.doClickMark(4);
    expect(board.curMarks.map(mark => mark.bWaitingClick)).toEqual([true, false, false, true, true]);
    expect(hero.REBOUND_RATIO).toBe(0);
    game.step(0.5);
    expect(hero.REBOUND_RATIO).toBeGreaterThan(0);
    board.doClickMark(4);
    expect(board.curMarks[3].bWaitingClick).toBe(false);
  });

  test('an attack mark waits for an enemy, and keeps the whirlwind behind it waiting', async () => {
    const { game, hero, summon } = await enterGround(wearAllRuneStones);
    const board = present(hero.markSystem);
    const attack = board.curMarkTypes.indexOf('ATTACK');
    // The second argument is the length of the combo: two marks stand for the double cut, three
    // for the whirlwind.
    board.triggerSkill(attack, 2);
    board.triggerSkill(attack, 3);
    game.step(3);
    expect(hero.bSkillingAttack).toBe(false);
    const monster = await summon(150);
    await game.until(() => hero.attackingSkillId === 'SKILL_ATTACK_3');
    // The double cut came first and has already struck when the whirlwind begins.
    expect(lostBy(monster)).toBeGreaterThan(0);
  });

  test('keeps its marks, and what was tapped already, for a hero who is about to be raised', async () => {
    const { game, hero } = await enterGround(wearAllRuneStones);
    const board = present(hero.markSystem);
    await game.until(() => board.curMarks.every(mark => mark.bWaitingClick));
    for (const mark of board.curMarks) Object.assign(mark, { type: mark.markIdx < 2 ? 'DEFENCE' : 'HP' });
    hero.triggerSkill('SKILL_RECOVER_3');
    board.doClickMark(0);
    // He dies after the tap but before its marks have met, so the skill is still owed.
    hero.hp = 0;
    game.step(0.5);
    board.doClickMark(2);
    board.addFinalSkillPower(50);
    game.step(0.5);
    // The tap on mark 2 and the power were given to a dead hero: no mark is taken and no rage
    // begins. The owed skill fires only after he is raised.
    expect(board.curMarks.slice(2).map(mark => mark.bWaitingClick)).toEqual([true, true, true]);
    expect([hero.REBOUND_RATIO, hero.isInSoulAttach()]).toEqual([0, false]);
    await game.until(() => !hero.bDead);
    game.step(0.1);
    expect(hero.REBOUND_RATIO).toBeGreaterThan(0);
  });

  test('a bag gives every kind equally often before it is filled again', async () => {
    const { hero } = await enterGround(wearAllRuneStones);
    const drawn = Array.from({ length: 6 }, () => hero.markSystem?.getMarkFromPool(0));
    // The order of the draws is random, so they are sorted before they are compared.
    expect(drawn.sort()).toEqual(['ATTACK', 'ATTACK', 'DEFENCE', 'DEFENCE', 'HP', 'HP']);
  });

  test('rampage speed fills the gauge faster', async () => {
    const { hero } = await enterGround();
    give(hero, { RAMPAGE_SPEED: 0.5 });
    hero.markSystem?.addFinalSkillPower(10);
    expect(hero.markSystem?.getFinalSkillPower()).toBe(15);
  });

  test('a full gauge starts the rage by itself, which takes no power and ends with its buffs', async () => {
    const { game, hero } = await enterGround();
    const board = present(hero.markSystem);
    board.addFinalSkillPower(70);
    game.step(0.1);
    // Power that comes in during the rage is dropped, so the gauge stays at 0.
    board.addFinalSkillPower(10);
    expect([hero.isInSoulAttach(), board.getFinalSkillPower(), hero.buffSystem.buffs.length]).toEqual([true, 0, 4]);
    await game.until(() => !hero.isInSoulAttach());
    expect([hero.ATTACK, hero.ATTACK_SPEED]).toEqual([100, 1]);
  });
});
