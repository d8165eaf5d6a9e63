import { expect, test } from 'vitest';
import { attackBy } from '@/battle/fight/damage/AttackInfo';
import { battleDebug } from '@/battle/stage/battleDebug';
import { FRAME_SECONDS } from '@/engine/director';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { present } from '../systems/startManagers';
import { enter } from './enter';

test.each([
  { stage: 3, mode: 'main', speed: 1 },
  { stage: 3, mode: 'main', speed: 2 },
  { stage: 12, mode: 'realm', speed: 2 },
  { stage: 15, mode: 'arena', speed: 2 },
] as const)('the result of a battle ($mode, speed $speed) waits until the last to fall has been seen', async row => {
  const { game, battle, watch } = await enter(row.stage, row.mode);
  battleDebug.gameTimeScale = row.speed;
  let secondsSeen = 0;
  let alive = 0;
  const look = () => {
    const nowAlive = [...battle.registry.fighters].filter(fighter => !fighter.bDead).length;
    secondsSeen = nowAlive < alive ? 0 : secondsSeen + FRAME_SECONDS;
    alive = nowAlive;
    return false;
  };
  watch(look);
  await game.until(() => look() || game.panels.some(panel => panel.endsWith('Settlement')), 2);
  expect(secondsSeen).toBeGreaterThan(row.mode === 'arena' ? 0.7 : 0.85);
  expect(game.errors).toEqual([]);
});

test('between the last blow and the result he is paid already, and nothing can happen to him', async () => {
  const { battle, hero, watch } = await enter(3);
  const before = battle.getMonsters()[0];
  watch();
  expect([battle.bWin, mgrGameStage.curStage]).toEqual([true, 4]);
  const { hp } = hero;
  before.attackProcess(hero, attackBy(before));
  expect(hero.hp).toBe(hp);
});

test('he stands and watches until a boss has fallen, and the road ends only then', async () => {
  const { battle, hero, watch } = await enter(5);
  const boss = present(battle.getMonsters().find(monster => monster.config?.category === 'BOSS'));
  watch(() => boss.bDead && !battle.getNearestLiveEnemy(hero, hero.SEARCH_RANGE));
  const { x, y } = hero;
  expect(boss.bDeadAnimEnd).toBe(false);
  watch(() => boss.bDeadAnimEnd);
  expect([hero.x, hero.y, battle.bEnded]).toEqual([x, y, false]);
  watch();
  expect(battle.bWin).toBe(true);
});
