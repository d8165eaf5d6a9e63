/*
 * Looks at the stretch between the last death and the result panel, and at what may still happen
 * in it. `enter` opens a battle with a hero strong enough to win unaided. `watch` runs it until
 * its condition holds or, without one, until the fight is over, which is before the result panel
 * appears. `game.until` then lets the game go on until that panel is there.
 */
import { expect, test } from 'vitest';
import { attackBy } from '@/battle/fight/damage/AttackInfo';
import { battleDebug } from '@/battle/stage/battleDebug';
import { FRAME_SECONDS } from '@/engine/director';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrTip } from '@/ui/tips/mgrTip';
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
    // Any drop in the number of the living restarts the count, and other frames add to it. Frames
    // are counted, not battle time, so double speed must not shorten what the player sees.
    secondsSeen = nowAlive < alive ? 0 : secondsSeen + FRAME_SECONDS;
    alive = nowAlive;
    return false;
  };
  watch(look);
  // `look` stands first so that it runs at each check; as it returns false, the panel alone ends
  // the wait.
  await game.until(() => look() || game.panels.some(panel => panel.endsWith('Settlement')), 2);
  expect(secondsSeen).toBeGreaterThan(0.85);
  expect(game.errors).toEqual([]);
});

test('between the last blow and the result he is paid already, and nothing can happen to him', async () => {
  const { battle, hero, watch } = await enter(3);
  const before = battle.getMonsters()[0];
  watch();
  // The stage has already moved from 3 to 4 although no result has been shown. The blow and the
  // call of `roleDie` below must then change neither his life nor the victory.
  expect([battle.bWin, mgrGameStage.curStage]).toEqual([true, 4]);
  const { hp } = hero;
  before.attackProcess(hero, attackBy(before));
  battle.roleDie();
  expect([hero.hp, battle.bWin]).toEqual([hp, true]);
});

test('a question that comes between the last blow and the result holds that back until it is answered', async () => {
  const { game, watch } = await enter(3);
  watch();
  mgrTip.alertPrompt2('提示', '是否退出游戏', '退出', '继续');
  await game.rest();
  // Gives the result time in which it would otherwise have come, so that its absence means
  // something.
  game.step(2);
  expect(game.panels).not.toContain('PanelGameSettlement');
  await game.tap('cc_button1');
  await game.until(() => game.panels.includes('PanelGameSettlement'), 2);
});

test('what a late ad has paid is told after the result has come in, not over the last to fall', async () => {
  const { game, watch } = await enter(3);
  watch();
  mgrTip.addGotItemTip('2', 5);
  // Waits for whichever panel comes first on top of the game; a tip that came before the result
  // would show up in the list below.
  await game.until(() => game.panels.length > 1, 3);
  expect(game.panels).toEqual(['PanelGame', 'PanelGameSettlement']);
});

test('who dies of thorns or fire in the frame in which the road could end still leaves what he has', async () => {
  const { battle, hero, watch } = await enter(3);
  watch(() => hero.bFighting && battle.getNextPathElement()?.nextUid === 0);
  const straggler = present(battle.getMonsters().find(monster => !monster.bDead));
  // So much life keeps the hero from killing him before the test does. Since he is then moved by
  // hand, he has to be inserted into the quad tree again to be found at his new place.
  straggler.updateBaseAttribute('HP', 1e9);
  straggler.position = { x: hero.x + 50, y: hero.y };
  straggler.quadTreeNode?.reInsert(straggler);
  watch(() => straggler.active);
  const { update } = hero;
  // These act after the monsters' turn and before his own.
  hero.update = dt => {
    straggler.hp = 0;
    update.call(hero, dt);
  };
  watch();
  expect(straggler.bFelled).toBe(true);
});

test('he stands and watches until a boss has fallen, and the road ends only then', async () => {
  const { battle, hero, watch } = await enter(5);
  const boss = present(battle.getMonsters().find(monster => monster.config?.category === 'BOSS'));
  // Stops while the boss is still falling and nobody alive is in range, so the hero has no reason
  // to move. His place is noted here and compared once the fall is over.
  watch(() => boss.bDead && !battle.getNearestLiveEnemy(hero, hero.SEARCH_RANGE));
  const { x, y } = hero;
  expect(boss.bDeadAnimEnd).toBe(false);
  watch(() => boss.bDeadAnimEnd);
  expect([hero.x, hero.y, battle.bEnded]).toEqual([x, y, false]);
  watch();
  expect(battle.bWin).toBe(true);
});

test('a whirlwind goes on where a boss falls, and the fight is over only then', async () => {
  const { game, battle, hero, watch } = await enter(5);
  watch(() => battle.bBossFalling && !battle.getNearestLiveEnemy(hero, hero.SEARCH_RANGE));
  // With no enemy near he would not start the skill by himself, so he is put into the fight by
  // hand. The animation checked below proves that the whirlwind is under way before the test waits
  // for the fight to end.
  hero.bFighting = true;
  hero.resetNormalAtk();
  hero.markSystem?.triggerSkill(0, 3);
  game.step(0.1);
  expect(hero.roleAvatar?.skeleton?.animation).toBe('skill1_3');
  watch(() => !hero.bFighting);
  expect(battle.bBossFalling).toBe(false);
});
