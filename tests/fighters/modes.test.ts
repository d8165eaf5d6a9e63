/*
 * Plays the main stage, the arena and the secret realm as their managers start them, and then
 * tries single monsters on the training ground. Each mode is entered through `battleBegins`, which
 * answers only when the hero's figure has loaded. From there a test writes straight to a fighter's
 * state, such as `hp` or the length of an ailment, and steps the game to see what the battle makes
 * of it. Waits on a condition are used where the moment is not fixed, and counted steps where it
 * is.
 */
import { describe, expect, test } from 'vitest';
import { distance } from '@/battle/actor/Point';
import { attackBy } from '@/battle/fight/damage/AttackInfo';
import { GAME_MODE } from '@/config/Const';
import { db } from '@/config/db';
import { Color } from '@/engine/math/Color';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { ViewManager } from '@/ui/ViewManager';
import { startGame } from '../../tools/headless/startGame';
import { adoptPet, wearAllRuneStones } from '../systems/growHero';
import { present } from '../systems/startManagers';
import { battleBegins, enterGround, give, lostBy } from './ground';

/**
 * Enough hit points that ordinary blows do not end a fight before the test has seen what it is
 * after.
 */
const STURDY = { HP: 1e6 };

describe('on a main stage', () => {
  async function enterStage() {
    const game = await startGame({ stage: 3 });
    wearAllRuneStones();
    mgrGameStage.startStage();
    return { game, ...(await battleBegins(game)) };
  }

  test('monsters go back to their places when the hero is gone', async () => {
    const { game, hero, battle } = await enterStage();
    // Without attack he kills none of the monsters whose places are compared below.
    give(hero, { ...STURDY, ATTACK: 0 });
    // The coordinates are copied, because the enemies themselves serve as keys and go on moving.
    const places = new Map(battle.getEnemyByRange(hero, 1e5).map(enemy => [enemy, { x: enemy.x, y: enemy.y }]));
    const strayed = () => [...places].filter(([enemy, place]) => distance(enemy, place) > 2);
    // Some monster must really have left its place first, or the wait for nobody astray would
    // succeed at once.
    await game.until(() => lostBy(hero) > 0 && strayed().length > 0);
    // He lies dead, and the battle goes on because his spirit is on its way.
    hero.triggerSkill('SKILL_RECOVER_3');
    hero.hp = 0;
    await game.until(() => strayed().length === 0);
    // He is still dead, so the monsters went home during his absence and not after he was raised.
    expect(hero.bDead).toBe(true);
  });

  test('a spent spirit fades, and is seen again when it is called, however far behind it was left', async () => {
    const { game, hero } = await enterStage();
    hero.triggerSkill('SKILL_RECOVER_3');
    const spirit = present(hero.reviveElf);
    hero.hp = 0;
    await game.until(() => !hero.bDead);
    // The spirit has been spent on raising him. Moving it this far off shows that neither its
    // fading nor its next call depends on being near the hero.
    spirit.y -= 5000;
    game.step(0.5);
    expect([spirit.active, spirit.opacity]).toEqual([false, 0]);
    hero.triggerSkill('SKILL_RECOVER_3');
    game.step(0.1);
    expect([spirit.skeleton?.animation, spirit.opacity]).toEqual(['come', 255]);
  });

  test('a death ends the battle only when no spirit can raise him', async () => {
    const { game, hero } = await enterStage();
    const isOver = () => game.panels.includes('PanelGameSettlement');
    hero.triggerSkill('SKILL_RECOVER_3');
    game.step(1);
    hero.hp = 0;
    await game.until(() => !hero.bDead);
    expect(isOver()).toBe(false);
    // The first death used up the spirit and it has not been called again, so this one opens the
    // settlement.
    hero.hp = 0;
    await game.until(isOver);
    expect(game.errors).toEqual([]);
  });
});

describe('in the arena', () => {
  // The runes and the pet are handed out before the stage starts, so that the hero enters with
  // them. Both fighters get the same hit points.
  async function enterDuel() {
    const game = await startGame({ stage: 20 });
    wearAllRuneStones();
    adoptPet('pet_4');
    mgrPVP.startStage(mgrPVP.randomOneRankItemByRankId(25));
    const { battle, hero } = await battleBegins(game);
    const rival = present(battle.getEnemyInPvp(hero.uuid));
    for (const fighter of [hero, rival]) give(fighter, STURDY);
    return { game, battle, hero, rival };
  }

  // The second column is the name of the property that the tests write to, so both ailments go
  // through the same three tests.
  describe.each([
    ['numbed', 'paralysisDuration'],
    ['frozen', 'freezeDuration'],
  ] as const)('a %s hero', (_name, ailment) => {
    test('stops, and goes on as he was when it has ended', async () => {
      const { game, rival } = await enterDuel();
      const start = rival.x;
      rival[ailment] = 1;
      game.step(0.9);
      const skeleton = present(rival.roleAvatar?.skeleton);
      // Frost stops the animation itself, with a time scale of 0, while a numbed fighter keeps
      // animating on the spot.
      expect([rival.x, skeleton.current?.timeScale]).toEqual([start, ailment === 'freezeDuration' ? 0 : 1]);
      // This makes 1.3 seconds in all, past the one second of the ailment. He then walks left,
      // towards the hero, with his tint gone.
      game.step(0.4);
      expect(rival.x).toBeLessThan(start);
      expect([rival.bHelpless, skeleton.current?.timeScale, skeleton.overlay.b]).toEqual([false, 1, 0]);
    });

    test('hits nobody with his whirlwind', async () => {
      const { game, hero, rival } = await enterDuel();
      // The pet would hurt the rival too, and the loss counted below must come from the hero
      // alone.
      hero.pet?.destory();
      hero[ailment] = 1;
      hero.triggerSkill('SKILL_ATTACK_3');
      game.step(0.9);
      expect(lostBy(rival)).toBe(0);
      // At 0.9 seconds the ailment still held him; at 1.1 it is over and the rival loses hit
      // points.
      game.step(0.2);
      expect(lostBy(rival)).toBeGreaterThan(0);
    });

    test('who is killed falls all the same, and the duel ends', async () => {
      const { game, battle, rival } = await enterDuel();
      // The ailment would outlast the whole test, so the fall cannot be put down to its running
      // out. Even a frozen figure must get its time scale of 1 back.
      rival[ailment] = 60;
      game.step(0.1);
      rival.hp = 0;
      game.step(0.5);
      expect(rival.roleAvatar?.skeleton?.current).toMatchObject({ timeScale: 1 });
      expect(rival.roleAvatar?.skeleton?.overlay).toEqual(Color.BLACK);
      await game.until(() => battle.bWin, 3);
    });
  });

  test('a spirit raises the hero with all his hit points and without rage, and the duel goes on', async () => {
    const { game, battle, hero, rival } = await enterDuel();
    // A rival who cannot strike leaves the hit points untouched, so they can be compared exactly
    // after the rise.
    rival.paralysisDuration = 60;
    hero.triggerSkill('SKILL_RECOVER_3');
    hero.hp = 0;
    await game.until(() => !hero.bDead);
    // The rebirth ratio is below 1 and would give him only a part, yet in the arena he stands up
    // with everything.
    expect([hero.rebirthHpRatio < 1, hero.hp]).toEqual([true, hero.HP]);
    game.step(0.1);
    expect([hero.isInSoulAttach(), battle.bEnded]).toEqual([false, false]);
    await game.until(() => hero.bSwinging);
  });

  test("a hero's splashes, bursts and blizzards never hit his own side", async () => {
    const { game, hero, rival } = await enterDuel();
    // The rival deals no damage, so any loss on the hero's side would come from his own skills.
    give(rival, { ATTACK: 0 });
    hero.pet?.addFinalSkillPower(100);
    hero.triggerSkill('SKILL_ATTACK_2');
    hero.triggerSkill('SKILL_ATTACK_3');
    game.step(10);
    expect(lostBy(rival)).toBeGreaterThan(0);
    expect(lostBy(hero)).toBe(0);
    expect(rival.findAttackEnemy(rival, -1)).toBe(hero);
  });
});

test('in the secret realm monsters are stronger by its factor, and left alone while they arrive', async () => {
  const game = await startGame({ stage: 10 });
  mgrSecretRealm.curSecretRealmInfo = { templateId: 1001, stageId: 9, factor: 1.5, startTime: 0 };
  mgrSecretRealm.startStage();
  const { battle, hero } = await battleBegins(game);
  give(hero, STURDY);
  await game.until(() => Boolean(battle.getNearestLiveEnemyInInstance(hero, 0, true)));
  const monster = present(battle.getNearestLiveEnemyInInstance(hero, 0, true));
  // The row holds its attributes as pairs of name and value. It is looked up for stage 9, the one
  // named in the realm's info, and gives the numbers before the factor of 1.5.
  const row = Object.fromEntries(present(db.get_from_monster_db(9, monster.id)).attributes);
  expect([monster.HP, monster.ATTACK]).toEqual([row.HP * 1.5, row.ATTACK * 1.5]);
  game.step(2.5);
  // The monster can already be found, but the hero has not taken a step towards it.
  expect([hero.x, hero.y]).toEqual([0, 0]);
  await game.until(() => lostBy(monster) > 0);
  expect(game.errors).toEqual([]);
});

describe('a monster', () => {
  // The monster is 60 to the side in both cases. The height it can strike across without walking
  // ends somewhere between 30 and 40.
  test.each([
    [30, false],
    [40, true],
  ])('that stands %i above the hero must walk before it strikes: %s', async (above, bWalks) => {
    const { game, hero, summon } = await enterGround();
    const monster = await summon(60);
    monster.y += above;
    const start = monster.y;
    // This lets the monsters of the training ground go for the hero.
    hero.bCanEnemyAttack = true;
    await game.until(() => lostBy(hero) > 0);
    expect(monster.y !== start).toBe(bWalks);
  });

  test('that is dizzy and thrown back at once suffers both, and then fights on', async () => {
    const { game, hero, summon } = await enterGround();
    const monster = await summon(60);
    hero.bCanEnemyAttack = true;
    monster.vertigoDuration = 1;
    monster.repelDistance = 200;
    game.step(0.9);
    // The throw adds its 200 to the 60 it stood away, while the dizziness still has 0.1 seconds to
    // run.
    expect(monster.x - hero.x).toBeCloseTo(260);
    expect([monster.skeleton?.animation, lostBy(hero)]).toEqual(['dizzy', 0]);
    await game.until(() => lostBy(hero) > 0);
  });

  test('that has nothing to do stops reeling when its numbness ends', async () => {
    // `bCanEnemyAttack` is left alone here, so no attack follows that would replace the dizzy
    // animation by itself.
    const { game, summon } = await enterGround();
    const monster = await summon(60);
    monster.paralysisDuration = 0.5;
    game.step(0.4);
    expect(monster.skeleton?.animation).toBe('dizzy');
    game.step(0.2);
    expect(monster.skeleton?.animation).toBe('idle');
  });

  test('holds its swing through a pause, and plays in the next battle although this one ended in a pause', async () => {
    const { game, battle, hero, summon } = await enterGround();
    const skeleton = present((await summon(60)).skeleton);
    hero.bCanEnemyAttack = true;
    await game.until(() => skeleton.animation === 'atk');
    battle.bPause = true;
    game.step(2);
    battle.bPause = false;
    game.step(0.1);
    // Had the swing gone on during the two seconds of pause, the blow would have landed by now.
    expect(lostBy(hero)).toBe(0);
    await game.until(() => lostBy(hero) > 0, 1);

    battle.bPause = true;
    game.step(0.1);
    ViewManager.closeAllPanels(true);
    game.step(0.1);
    // The skeleton was taken from the monster beforehand, so it can still be looked at after the
    // panels are closed. The pause must not stay on it.
    expect(skeleton.paused).toBe(false);
  });

  test('that is killed plays its death to the end, fades and is gone', async () => {
    const { game, hero, summon } = await enterGround();
    const monster = await summon(60, { HP: 50 });
    // One blow of 100 kills a monster of 50. The frost would last 5 seconds, but it must not hold
    // up the death animation.
    monster.freezeDuration = 5;
    game.step(0.1);
    hero.attackProcess(monster, attackBy(hero));
    game.step(0.5);
    expect([monster.skeleton?.animation, monster.bCallerValid]).toEqual(['die', true]);
    await game.until(() => !monster.bCallerValid, 2);
  });

  test('without a row is logged and left out', async () => {
    const { game, battle, hero } = await enterGround();
    battle.addMonster('unknown', 'small', hero, 0, GAME_MODE.TRAINING, 3);
    game.step(2);
    // The other tests want no errors at all; here exactly one is expected, and it has to name the
    // id.
    expect(battle.getLiveEnemy()).toBeUndefined();
    expect(game.errors).toEqual([expect.stringContaining('unknown')]);
  });
});
