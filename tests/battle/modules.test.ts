import { expect, test } from 'vitest';
import { battleDebug } from '@/battle/stage/battleDebug';
import { moduleOf, PATTERNS, STAGES } from '../../content/tables/rules/road';
import { present } from '../systems/startManagers';
import { enter } from './enter';

/** The first stage on each map of each region. The other modules only set other monsters on the same roads. */
const roadOf = (stage: number) => `${moduleOf(stage).region.theme} ${moduleOf(stage).map}`;
const firstStages = STAGES.filter(stage => STAGES.find(other => roadOf(other) === roadOf(stage)) === stage);
const roads = firstStages.map(stage => ({ stage, road: roadOf(stage) }));

test.each(roads)('the hero walks $road to its end, on either side of its forks', async ({ stage }) => {
  for (const branch of [0, 1]) {
    const { game, battle, hero, watch } = await enter(stage);
    const road = present(battle.road);
    // A pet strikes at any distance, also on the branch that he did not take.
    hero.pet?.destory();
    battleDebug.bInvincible = true;
    battleDebug.gameTimeScale = 2;
    const beatenIdle = new Set<string>();
    watch(() => {
      road.selectPath(branch);
      for (const monster of battle.getMonsters()) {
        if (monster.hp < monster.HP && !monster.bStartFighting) beatenIdle.add(monster.id);
      }
      return false;
    });
    expect([...beatenIdle]).toEqual([]);

    const groups = PATTERNS[moduleOf(stage).pattern].map(group => (typeof group === 'string' ? group : group[branch]));
    expect([battle.bWin, game.errors]).toEqual([true, []]);
    expect(battle.killMonsterCount).toBe(groups.join('').length);
    expect(battle.loot.openedBoxIds).toContain('road');
    if (road.pathArrows.length === 0) return;
  }
});
