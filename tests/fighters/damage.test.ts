import { describe, expect, onTestFinished, test } from 'vitest';
import { raising } from '@/battle/fight/buffs/attributeBuffs';
import { BuffSystem } from '@/battle/fight/buffs/BuffSystem';
import { attackBy } from '@/battle/fight/damage/AttackInfo';
import { battleDebug } from '@/battle/stage/battleDebug';
import { present } from '../systems/startManagers';
import { enterGround, give, lostBy, type Numbers } from './ground';

describe('a blow', () => {
  test.each<[string, Numbers, Numbers, [string, number][]]>([
    ['is the attack', {}, {}, [['', 100]]],
    [
      'grows by its three ratios',
      { BASE_ATTACK_RATIO: 1, FINAL_ATTACK_RATIO: 0.5, PET_ATTACK_RATIO: 1 },
      {},
      [['', 600]],
    ],
    ['is critical', { CRITICAL_RATIO: 1 }, {}, [['CRITICAL', 200]]],
    [
      'multiplies its increases',
      { DAMAGE_INCREASE: 1, WING_DAMAGE_INCREASE: 0.5 },
      { EASY_INJURED_RATIO: 1 },
      [['', 600]],
    ],
    ['multiplies its reductions', {}, { DAMAGE_REDUCTION: 0.5, WING_DAMAGE_REDUCTION: 0.5 }, [['', 25]]],
    ['keeps a tenth against any reduction', {}, { DAMAGE_REDUCTION: 2 }, [['', 10]]],
    ['that misses meets no thorns', { MISS_RATIO: 1 }, { REVERSE_HURT_RATIO: 1 }, [['MISS', 0]]],
    [
      'that is parried meets thorns, and steals nothing',
      { HPSTEAL: 0.1 },
      { PARRY: 1, REVERSE_HURT_RATIO: 0.4 },
      [
        ['THRON', 20],
        ['PARRY', 0],
      ],
    ],
    [
      'steals a share of the maximum',
      { HPSTEAL: 0.01 },
      {},
      [
        ['', 100],
        ['HP_STEAL', 10],
      ],
    ],
    [
      'steals nothing for one whom the thorns have killed',
      { HPSTEAL: 0.5 },
      { REVERSE_HURT_RATIO: 20 },
      [
        ['THRON', 1000],
        ['', 100],
      ],
    ],
  ])('%s', async (_name, heroNumbers, monsterNumbers, numbersShown) => {
    const { hero, summon, shown } = await enterGround();
    const monster = await summon(80, monsterNumbers);
    give(hero, heroNumbers);
    hero.attackProcess(monster, attackBy(hero));
    expect(shown).toEqual(numbersShown);
  });

  test('at the dead is no blow, and steals nothing', async () => {
    const { hero, summon, shown } = await enterGround();
    const monster = await summon(80);
    monster.hp = 0;
    give(hero, { HPSTEAL: 0.01 });
    hero.attackProcess(monster, attackBy(hero));
    expect(shown).toEqual([]);
  });

  test.each([
    [30, [70]],
    [99.7, []],
    [150, []],
  ])('meets a shield of %d first, and shows only what gets through', async (shield, through) => {
    const { hero, summon, shown } = await enterGround();
    const monster = await summon(80);
    monster.addShild(shield, 0);
    hero.attackProcess(monster, attackBy(hero));
    expect(shown).toEqual([['SHIELD', Math.min(Math.round(shield), 100)], ...through.map(value => ['', value])]);
    expect(lostBy(monster)).toBeCloseTo(Math.max(100 - shield, 0));
  });

  test("is halved by a defence as high as the stage's constant", async () => {
    const { hero, summon, battle } = await enterGround();
    const monster = await summon(80, { DEFENSE: present(battle.mainStageConfig).defenseA0 });
    hero.attackProcess(monster, attackBy(hero, { factor: 3 }));
    expect(lostBy(monster)).toBeCloseTo(150);
  });

  test.each([1, 2])('lands at the moment of its picture at speed %d', async speed => {
    const { game, hero, summon, battle } = await enterGround();
    const monster = await summon(80);
    battleDebug.gameTimeScale = speed;
    onTestFinished(() => {
      battleDebug.gameTimeScale = 0;
    });
    await game.until(() => battle.timeScale === speed);
    hero.setNormalAttack();
    for (let frame = 0; frame < 60 && lostBy(monster) === 0; frame++) game.world.step(1);
    const track = present(hero.roleAvatar?.skeleton?.current);
    expect(track.animationLast / track.animationEnd).toBeGreaterThan(0.54);
    expect(track.animationLast / track.animationEnd).toBeLessThan(0.7);
    expect(monster.overlayIndentify).toBe(1);
    expect(game.errors).toEqual([]);
  });
});

test('hit points follow their maximum, and shields are spent heaviest first and never exceed it', async () => {
  const { hero } = await enterGround();
  hero.hp = 500;
  give(hero, { HP: 1200 });
  expect(hero.hp).toBe(700);

  const heavy = present(hero.addShild(30, 1000));
  const light = present(hero.addShild(5000, 0));
  expect([hero.getShield(), hero.addShild(1, 0)]).toEqual([1200, undefined]);
  expect(hero.useShild(60)).toBe(0);
  expect([hero.isHaveShileds([heavy]), hero.isHaveShileds([light])]).toEqual([false, true]);
  expect(hero.useShild(1160)).toBe(20);
});

describe('entries', () => {
  const attackBuff = (share: string) => ({ entryId: 'BUFF_ATTACK', params: [share] });

  test('buffs add up on one base, and end with their life', async () => {
    const { game, hero } = await enterGround();
    hero.createEntry(attackBuff('0.2'));
    present(hero.buffSystem.addBuff(attackBuff('0.2'), hero, 'timed')).life = 2;
    expect(hero.ATTACK).toBe(140);
    game.step(1.9);
    hero.createEntryWithUUID(attackBuff('0.3'), 'timed');
    expect(hero.ATTACK).toBe(150);
    game.step(0.2);
    expect([hero.ATTACK, hero.buffSystem.buffs.length]).toEqual([120, 1]);
  });

  test.each(['HP', 'BASE_HP_RATIO'] as const)('a buff that raises %s counts from its start to its end', async key => {
    const { game, hero } = await enterGround();
    BuffSystem.registerBuffClass('BuffAttack', raising(key, key === 'HP' ? 'proportional' : 'flat'));
    expect([hero.HP, hero.hp]).toEqual([1000, 1000]);
    const buff = present(hero.buffSystem.addBuff(attackBuff('0.2'), hero, 'timed'));
    expect([hero.HP, hero.hp]).toEqual([1200, 1200]);
    hero.createEntryWithUUID(attackBuff('0.5'), 'timed');
    expect(hero.HP).toBe(1500);
    buff.life = 1;
    game.step(1.1);
    expect([hero.HP, hero.hp]).toEqual([1000, 1000]);
  });

  test('a burn takes its share of what is left every second, past any shield', async () => {
    const { game, summon } = await enterGround();
    const monster = await summon(300, { HP: 1000 });
    monster.addShild(500, 0);
    present(monster.buffSystem.addBuff({ entryId: 'DEBUFF_BURN', params: ['0.1'] }, monster)).life = 2.5;
    game.step(4);
    expect(monster.hp).toBeCloseTo(810);
  });

  test('a bad entry is logged and spoils no number', async () => {
    const { game, hero } = await enterGround();
    expect(hero.createEntry({ entryId: 'NO_SUCH', params: [] })).toBeUndefined();
    hero.createEntry(attackBuff('much'));
    expect(hero.ATTACK).toBe(100);
    expect(game.errors).toEqual([expect.stringContaining('NO_SUCH'), expect.stringContaining('much')]);
  });

  test('a new list keeps what is unchanged, adds what is new and removes what is gone', async () => {
    const { game, hero, summon } = await enterGround();
    const monster = await summon(80);
    const bell = { entryId: 'SKILL_DEFENCE_3', params: ['0', '0'] };
    const plates = { entryId: 'SKILL_DEFENCE_2', params: ['0.5', '0.5'] };
    const cut = (factor: string) => ({ entryId: 'SKILL_ATTACK_2', params: [factor, '0', '0'] });
    hero.replaceEntries([bell, plates, cut('2')]);
    hero.triggerSkill(bell.entryId);
    hero.triggerSkill(plates.entryId);
    hero.replaceEntries([bell]);
    hero.replaceEntries([bell, cut('3')]);
    hero.replaceEntries([cut('4'), bell]);

    expect(hero.skillSystem.skills.map(skill => skill.entryId)).toEqual([bell.entryId, 'SKILL_ATTACK_2']);
    expect(hero.REBOUND_RATIO).toBe(0);
    monster.attack();
    expect(lostBy(hero)).toBe(0);
    hero.triggerSkill('SKILL_ATTACK_2');
    game.step(1);
    expect(lostBy(monster)).toBe(400);
  });
});

describe('a shot', () => {
  test("hurts with its shooter's attack, and shows a critical only when it was one", async () => {
    const { game, summon, shown } = await enterGround();
    const thrower = await summon(250, { CRITICAL_RATIO: 0.5, CRITICAL_DAMAGE: 2 }, 'thrower');
    for (let shot = 0; shot < 12; shot++) thrower.attack();
    await game.until(() => shown.length === 12);
    expect(new Set(shown.map(String))).toEqual(new Set(['NORML,50', 'NORML,CRITICAL,100']));
  });

  test("is thrown back with the hero's attack", async () => {
    const { game, hero, summon } = await enterGround();
    const thrower = await summon(-250, {}, 'thrower');
    give(hero, { REBOUND_RATIO: 1 });
    thrower.attack();
    await game.until(() => lostBy(thrower) > 0);
    expect([lostBy(thrower), lostBy(hero)]).toEqual([100, 0]);
  });

  test('that meets nobody is removed beyond the map', async () => {
    const { game, hero, summon, battle } = await enterGround();
    const thrower = await summon(250, {}, 'thrower');
    const attributes = { ...thrower.getBaseAttribute(), PREFAB_URL: 'game/fx/shot/leaf', SPEED: 500 };
    const shot = present(
      battle.createBullet({ x: 0, y: hero.y + 300 }, { name: 'BulletFire' }, attributes, [], thrower),
    );
    shot.dir = { x: 0, y: 1 };
    await game.until(() => !shot.bCallerValid, 10);
    expect(shot.y).toBeGreaterThan(battle.mapRect.yMax);
  });
});
