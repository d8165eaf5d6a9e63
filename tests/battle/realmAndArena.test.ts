import { expect, test } from 'vitest';
import { battleDebug } from '@/battle/stage/battleDebug';
import { ATTRIBUTE } from '@/config/Const';
import { Vec2 } from '@/engine/math/Vec2';
import { mgrItems } from '@/systems/mgrItems';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { present } from '../systems/startManagers';
import { enter } from './enter';

const enterRealm = (templateId: number) =>
  enter(12, 'realm', () => mgrSecretRealm.tryTriggerSecretRealm(12, templateId));

test.each([
  { templateId: 1001, loot: /^21$/ },
  { templateId: 2001, loot: /^relic_CORE/ },
  { templateId: 3001, loot: /^11$/ },
  { templateId: 4001, loot: /^27$/ },
])('realm $templateId is won when its last loot is in, and pays in its own kind', async ({ templateId, loot }) => {
  const { game, battle, watch } = await enterRealm(templateId);
  watch();
  expect(battle).toMatchObject({ bWin: true, killMonsterCount: 16 });
  expect(battle.getDropItems()).toEqual([]);
  const prize = present(battle.accumulateDropItems.find(({ itemId }) => loot.test(itemId)));
  expect(mgrItems.getItemAmount(prize.itemId)).toBeGreaterThanOrEqual(prize.amount);
  expect(mgrSecretRealm.getSecretRealm()).toBeNull();
  expect(game.errors).toEqual([]);
});

test('a wave comes two seconds after its start, and is no target until it has landed', async () => {
  const { battle, watch } = await enterRealm(1001);
  watch(() => battle.getMonsters().length > 0);
  expect(battle._curTime_).toBeCloseTo(2, 1);
  expect(battle.getNearestLiveEnemy(Vec2.ZERO)).toBeUndefined();
  expect(battle.getNearestLiveEnemyInInstance(Vec2.ZERO, 0, true)).toBeDefined();
});

test('the next wave starts when the time is up, or as soon as the last is beaten', async () => {
  const { game, battle, hero, watch } = await enterRealm(1001);
  const waves = present(battle.waves);
  const length = waves.getNextWaveTime();
  battleDebug.bInvincible = true;
  hero.updateBaseAttribute(ATTRIBUTE.ATTACK, 0);
  watch(() => waves.getCurWaveNum() === 2);
  expect(battle._curTime_).toBeCloseTo(length, 0);
  expect(battle.killMonsterCount).toBe(0);

  game.step(2.5);
  battle.cleanMonster();
  game.step(0.1);
  expect(waves.getCurWaveNum()).toBe(3);
  expect(waves.isInGenerateWavePre()).toBe(true);
});

test.each([
  { when: 'the rival falls', own: 100, rival: 0, win: true, bTimeUp: false },
  { when: 'the hero falls', own: 0, rival: 100, win: false, bTimeUp: false },
  { when: 'the time is up and he has more life', own: 101, rival: 100, win: true, bTimeUp: true },
  { when: 'the time is up in a draw', own: 100, rival: 100, win: false, bTimeUp: true },
])('a duel ends when $when', async ({ own, rival, win, bTimeUp }) => {
  const { game, battle, hero, watch } = await enter(15, 'arena');
  battleDebug.bInvincible = true;
  game.step(0.1);
  hero.hp = own;
  present(battle.roleEnemy).hp = rival;
  if (bTimeUp) battle.restPvpTime = 0.1;
  watch();
  expect(battle.bWin).toBe(win);
  expect(battle.restPvpTime === 0).toBe(bTimeUp);
  expect(battle.camera.node).toMatchObject({ x: 0, y: 0 });
});
