/*
 * Plays battles without a browser and checks what a player would see of them: figures that stand
 * on one spot, damage numbers, missiles and the place of blows. A test enters a practice ground or
 * a stage, sets the fighters up by hand, and then moves the game on with steps or until a
 * condition holds. Because time moves on at the test's command, values read between two steps
 * belong to the same frame and can be compared with one another.
 */
import { expect, test } from 'vitest';
import { distance, type Point } from '@/battle/actor/Point';
import { attackBy } from '@/battle/fight/damage/AttackInfo';
import { playEffect } from '@/battle/fight/effects';
import { battleDebug } from '@/battle/stage/battleDebug';
import { CustomValue1 } from '@/battle/stage/numbers/CustomValue1';
import type { HURT_TYPE } from '@/config/Const';
import { Rect } from '@/engine/math/Rect';
import { Vec2 } from '@/engine/math/Vec2';
import { screen } from '@/engine/screen';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { CustomBloodBar } from '@/screens/battle/hud/CustomBloodBar';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { OPENERS } from '../../tools/battle/openBattle';
import { enterBattle, fight, startPlannedGame } from '../../tools/battle/playBattle';
import { SimplePlayer } from '../../tools/battle/SimplePlayer';
import { enterGround, give, lostBy } from '../fighters/ground';
import { present } from '../systems/startManagers';
import { enter } from './enter';

/**
 * The clone gives the reading a point of its own, so one taken before the map scrolls can still be
 * compared with one taken after it.
 */
const middleOf = (widget: UiObject): Point => widget.localToGlobal(0, 0).clone();

test('two who strike from one point are drawn apart with all that belongs to them, and still strike from there', async () => {
  const { game, battle, hero, summon } = await enterGround();
  const pair = [await summon(-90), await summon(-90)];
  for (const monster of pair) hero.attackProcess(monster, attackBy(hero));
  const signs = pair.map(monster => playEffect(monster, 'game/effect/EffThunderbolt', 'xiaoluolei'));
  // Copies the bare numbers, so that the later comparisons are with where the two stood at first
  // and not with the live figures.
  const placed = pair.map(({ x, y }) => ({ x, y }));
  game.step(0.3);

  // Has to be read before the next step. The signs trail their figures by a frame, so after that
  // step they show the distance measured here.
  const apart = distance(pair[0].aside, pair[1].aside);
  // What follows a figure is a frame behind it.
  game.step();
  expect(apart).toBeGreaterThan(20);
  expect(pair.map(({ x, y }) => ({ x, y }))).toEqual(placed);
  expect(distance(signs[0].aside, signs[1].aside)).toBeCloseTo(apart);
  // Both sides are booleans, so the check holds whichever of the two was moved down: the one with
  // the smaller y must lie in front.
  expect(pair[0].zIndex > pair[1].zIndex).toBe(pair[0].aside.y < pair[1].aside.y);
  const bars = game.panel('PanelGame').nodeBloodBarRoot.children.filter(bar => bar instanceof CustomBloodBar);
  const [one, other] = pair.map(monster => present(bars.find(({ actor }) => actor === monster)));
  expect(Vec2.distance(one, other)).toBeGreaterThan(20);

  hero.bCanEnemyAttack = true;
  // Waiting for 100 lost HP proves that blows land while the pair still stands at its old x and y;
  // being drawn apart must not move the fighters themselves.
  await game.until(() => lostBy(hero) >= 100);
  expect(battle.getMonsters().map(({ x, y }) => ({ x, y }))).toEqual(placed);
});

test('a number stays where the blow fell while the map scrolls, and runs at the speed of the battle', async () => {
  const { game, battle, hero } = await enterGround();
  const layer = battle.panel.getHurtValueRoot();
  // Measures in frames of a sixtieth of a second how long the red flash and the number last at a
  // given speed. The last frame that still finds them gives the time: a number that is gone after
  // 30 steps yields 30 / 60 = 0.5.
  const secondsOf = async (speed: number) => {
    battleDebug.gameTimeScale = speed;
    game.step(0.1);
    battle.showHurtValue(hero, 7, []);
    hero.sharkRed();
    let [flash, number] = [0, 0];
    for (let frame = 1; layer.numChildren > 0; frame++) {
      if (hero.overlayIndentify > 0) flash = frame / 60;
      number = frame / 60;
      game.step();
    }
    return { flash, number };
  };
  const usual = await secondsOf(1);
  const fast = await secondsOf(2);
  // One decimal place allows a difference below 0.05, about three frames, which leaves room for
  // times that end between two frames.
  expect(fast.flash).toBeCloseTo(usual.flash / 2, 1);
  expect(fast.number).toBeCloseTo(usual.number / 2, 1);

  // The scale sits in a module object that outlives the measurement, so the scroll below would
  // otherwise run at double speed.
  battleDebug.gameTimeScale = 1;
  game.step(0.1);
  battle.showHurtValue(hero, 7, []);
  game.step(0.5);
  const before = middleOf(layer.children[0]);
  const { node } = battle.camera;
  node.setPosition(node.x + 40, node.y - 30);
  game.step();
  const after = middleOf(layer.children[0]);
  // The camera counts y upward and global points count it downward. Moving it by 40 and -30
  // therefore shifts a number that is tied to the map by -40 and -30 on the screen.
  expect([after.x - before.x, after.y - before.y]).toEqual([expect.closeTo(-40, 0), expect.closeTo(-30, 0)]);
});

test('no number covers another, and where there is no more room the oldest make way', async () => {
  const { game, battle, hero, summon } = await enterGround();
  const monster = await summon(90);
  const layer = battle.panel.getHurtValueRoot();
  const numbers = () => layer.children.filter(child => child instanceof CustomValue1);
  // Takes x and y as the middle of the number and 0.8 of the font size as the height of its
  // digits. With font size 50 and scale 0.5 the height is 20, so a number at y 100 reaches from 90
  // to 110.
  const boxOf = ({ x, y, scaleX, labelValue }: CustomValue1) => {
    const [width, height] = [labelValue.width * scaleX, 0.8 * labelValue.fontSize * scaleX];
    return new Rect(x - width / 2, y - height / 2, width, height);
  };
  const comeToRest = () => {
    game.step(0.45);
    // A number whose label has faded to alpha 0 may still be a child of the layer, but it covers
    // nothing and is not counted.
    const seen = numbers().filter(({ labelValue }) => labelValue.alpha > 0);
    for (const [index, one] of seen.entries()) {
      // Comparing with the earlier ones alone meets each pair once, 28 pairs for 8 numbers.
      for (const other of seen.slice(0, index)) expect(boxOf(one).intersects(boxOf(other))).toBe(false);
    }
    return seen.map(number => game.texts(number)[0]);
  };

  for (const kinds of [[], ['HP_STEAL'], ['CRITICAL'], ['NORML']] as HURT_TYPE[][]) {
    for (const fighter of [hero, monster]) battle.showHurtValue(fighter, 1234, kinds);
  }
  expect(comeToRest()).toHaveLength(8);
  // The first eight must be gone by now, since the list below has to match exactly and a leftover
  // 1234 would spoil it.
  game.step(2);
  for (let blow = 1; blow <= 20; blow++) battle.showHurtValue(hero, blow, []);
  // Twenty blows leave nine numbers, 12 to 20 with the oldest first; 1 to 11 have made way.
  expect(comeToRest()).toEqual(Array.from({ length: 9 }, (_, index) => String(12 + index)));
});

test('what is thrown is seen from the first', async () => {
  const { game, battle, hero, summon } = await enterGround();
  hero.bCanEnemyAttack = true;
  await summon(250, {}, 'thrower');
  const shot = () => [...battle.registry.actorsMap.values()].find(({ name }) => name === 'BulletFire');
  // The wait ends as soon as the missile is found, and the opacity is read without another step,
  // so a missile that fades in would fail.
  await game.until(shot);
  expect(shot()?.resNode?.opacity).toBe(255);
});

test("a sword's wind flies to a foe whom the blade does not reach, and to no other", async () => {
  const { game, battle, hero } = await enter(12, 'realm');
  const winds = () =>
    [...battle.registry.actorsMap.values()].filter(actor => actor.getSpineCurrent()?.name === 'wind').length;
  await game.until(() => battle.getMonsters().some(({ database }) => !database.getData('fall')));
  const swing = async (ahead: number) => {
    const target = present(hero.findNearestEnemy(0));
    // So much HP and no speed keep the target alive and in its place until the swing has been
    // judged.
    give(target, { HP: 1e9, SPEED: 0 });
    target.hp = 1e9;
    hero.curAttackEnemy = target;
    hero.resetNormalAtk();
    target.position = { x: hero.x + ahead, y: hero.y };
    await game.until(() => hero.bSwinging);
    game.step(0.1);
    return winds();
  };
  // The near swing comes first and must leave no wind, so the one counted after the far swing
  // cannot be a leftover.
  expect(await swing(90)).toBe(0);
  expect(await swing(270)).toBe(1);
});

test.each([
  [4, 1],
  [12, 2],
  [28, 1],
])('on stage %i, which a phone shows, no blow falls beyond the picture', async (stage, seed) => {
  const game = await startPlannedGame(stage, seed, stage - 1);
  game.resize(390, 844);
  const battle = await enterBattle(game, () => OPENERS.main(stage));
  const blows = { seen: 0, unseen: 0 };
  const note = ({ screenPos }: { screenPos: Point }) => {
    blows[screen.viewport.contains(screenPos) ? 'seen' : 'unseen'] += 1;
  };
  // Has to be registered before the fight, or the first blows would go uncounted.
  MsgHandler.registerListeners({ bCallerValid: true }, { [MESSAGE.SHOW_HURT_VALUE]: note });
  fight(game, battle, new SimplePlayer(battle));
  expect(blows).toEqual({ seen: expect.any(Number), unseen: 0 });
  // Without this a fight in which no blow fell would pass, because the check above accepts 0 seen.
  expect(blows.seen).toBeGreaterThan(20);
});
