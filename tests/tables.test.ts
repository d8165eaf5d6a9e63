// Holds the tables against what they name outside themselves: maps, classes, views and sounds.
import { beforeAll, describe, expect, test } from 'vitest';
import { BuffSystem } from '@/battle/fight/buffs/BuffSystem';
import { SkillSystem } from '@/battle/fight/skills/SkillSystem';
import { SOUND_ID } from '@/config/Const';
import type { StageMapJson } from '@/config/maps/StageMapJson';
import { resources } from '@/engine/resources/resources';
import { GameManager } from '@/foundation/managers/GameManager';
import { Manager } from '@/foundation/managers/Manager';
import { mgrSound } from '@/foundation/mgrSound';
import { ChannelManager } from '@/platform/ChannelManager';
import { ViewManager } from '@/ui/ViewManager';
import { TABLES } from '../content/tables/database';
import { builtJson } from '../tools/headless/builtMaps';
import { startGame } from '../tools/headless/startGame';

/**
 * The tests below filter table rows down to the offenders and expect none, so a failing test
 * prints the rows at fault.
 */
const rows = Object.values;

describe.each(rows(TABLES.stage_module_db))('the stages on map $id', ({ id, readPath }) => {
  const { actors, pathPoints } = builtJson<StageMapJson>(readPath);
  // Ids keep the order of the actors in the map.
  const idsOf = (...categories: string[]) =>
    actors.filter(actor => categories.includes(actor.category)).map(actor => actor.id);

  test('have a row for each of its chests and monsters, and points for every chest to drop on', () => {
    // The template string lets a module id match the map's string id even when the stage table
    // holds it as a number.
    for (const stage of rows(TABLES.stage_db).filter(stage => `${stage.mapModuleId}` === id)) {
      const chests = TABLES.stage_box_db[stage.id];
      // This equality includes order: the chest keys must list the same ids as the map's boxes, in
      // the same sequence, with none to spare.
      expect(Object.keys(chests), stage.name).toEqual(idsOf('BOX'));
      // Of a chest's numbered drop points only the first is looked up, the name with "1" after it.
      expect(rows(chests).filter(chest => !pathPoints[`${chest.dropPosName}1`])).toEqual([]);
      // Unlike the chests, monsters may have more rows than the map has actors; a placed monster
      // or boss without a row fails.
      expect(Object.keys(TABLES.monster_db[stage.id])).toEqual(expect.arrayContaining(idsOf('MONSTER', 'BOSS')));
    }
  });
});

test.each(rows(TABLES.instance_template_db))('the waves of realm $id find their points and figures', realm => {
  const { actors, pathPoints } = builtJson<StageMapJson>(realm.mapCfgUrl);
  const monsters = rows(TABLES.instance_stage_wave_db[realm.id]).flatMap(wave => wave.monsters);
  // In a wave's monster tuple, index 1 must be a path point of the map and index 2 the id of one
  // of its actors; index 0 is not checked.
  const lost = monsters.filter(([, point, figure]) => !pathPoints[point] || !actors.some(({ id }) => id === figure));
  expect(lost).toEqual([]);
});

describe('in the running game', () => {
  // The class registries, managers, views and resources asked below belong to the running game, so
  // it is started once before the tests of this block.
  beforeAll(async () => {
    await startGame();
  });

  test('every entry that a fighter can carry names a registered class of its kind', () => {
    const lost = rows(TABLES.entry_logic).filter(({ category, runtimeCategory, script }) => {
      // Whatever is not a SKILL is looked up among the buffs, so a new runtime category would need
      // a branch of its own here.
      const classes = runtimeCategory === 'SKILL' ? SkillSystem.registedSkillClass : BuffSystem.registedBuffClass;
      return category === 'RUNTIME' && !classes.has(script);
    });
    expect(lost).toEqual([]);
  });

  test('every channel module is built, and the views that it names are registered', () => {
    // A module must exist for each row, but both view names are optional: an empty one is skipped.
    const lost = rows(TABLES.channel_module_db).filter(
      ({ id, slotUiViewName, panelViewName }) =>
        !ChannelManager.getModule(id) ||
        (slotUiViewName && !ViewManager.isCustomViewName(slotUiViewName)) ||
        (panelViewName && !ViewManager.isPanelViewName(panelViewName)),
    );
    expect(lost).toEqual([]);
  });

  test('the managers find their tables and views as they expect them', () => {
    expect([Manager.inspectionAllManagers(), GameManager.inspectionAllManagers()]).toEqual([true, true]);
  });

  test('every named sound and the music of every map is there', () => {
    const soundIds = [...rows(SOUND_ID), ...rows(TABLES.stage_module_db).map(row => row.music)];
    expect(soundIds.filter(soundId => !resources.has(mgrSound.getUrl(soundId)))).toEqual([]);
  });
});
