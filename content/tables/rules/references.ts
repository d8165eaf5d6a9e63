// What rows name in other tables and on the maps. The content build fails on whatever of it leads nowhere.

import { ITEM_ID } from '@/config/Const';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { CHANNEL_MODULE_DB_ID, COP_DB_ID, ENTRY_ID, SHOP_DB_ID } from '@/config/ids/rows';
import { PLAY_METHOD } from '@/config/kinds';
import type { StageMapJson } from '@/config/maps/StageMapJson';
import { TABLES } from '../database';

/**
 * Gathers the names that table rows use for rows elsewhere, and finds those that do not exist.
 * `AMOUNTS` and `REFERENCES` are worked out once from the tables as the module loads, while
 * `mapReferences` makes the same kind of list for one map, in both directions between the map and
 * the tables. Each list pairs the keys that exist with the names in use, and `danglingNames`
 * compares the two and writes one line for each name without a match. A new column that names a
 * row is checked only once it is added to one of these lists.
 */
type Key = string | number;
/**
 * Only the first element matters here, the id; what follows, such as an amount or a weight, is
 * left unread.
 */
type Pair = readonly [Key, ...unknown[]];

/**
 * `what` ends the sentence of the report, so it is a plural. `named` may hold numbers, which are
 * compared as text with the keys.
 */
type RowReference = [what: string, existing: string[], named: Key[]];

const T = TABLES;
const rows = Object.values;
const keys = Object.keys;
/**
 * Drops the outer keys of a table with two levels: `{ a: { 1: x, 2: y }, b: [z] }` becomes `[x, y,
 * z]`.
 */
export const deep = <Row>(table: Record<string, Record<string, Row> | Row[]>): Row[] =>
  rows(table).flatMap(group => rows(group));
const idsOf = (pairs: readonly Pair[]) => pairs.map(([id]) => id);
/**
 * For tables whose rows are found by an id and then a second key, such as a level: level 1 of the
 * skill `flash` is "flash/1". References to such rows have to be put together in the same form.
 */
const twoKeys = (table: Record<string, object>) =>
  keys(table).flatMap(id => keys(table[id]).map(second => `${id}/${second}`));

/**
 * An item id may belong to any of these tables. A new table of items has to be added here, or
 * every use of its ids counts as dangling.
 */
const ITEM_TABLES = [
  T.item_db,
  T.equipment_db,
  T.gemstone_db,
  T.relic_db,
  T.treasure_db,
  T.fashion_db,
  T.pet_db,
  T.pet_egg_db,
  T.pet_skill_book_db,
];
export const ITEM_IDS = ITEM_TABLES.flatMap(table => keys(table));
const goods = rows(T.shop_db);
const stages = rows(T.stage_db);
const adEvents = rows(T.ad_event_db);
const channelRows = [...deep(T.channel_slot_db), ...deep(T.channel_trigger_db)];
/**
 * `access` starts with its kind, and the ids follow. `['BUY', 'a', 'b']` gives a and b for "BUY"
 * and nothing for "EQUIPMENT", so each kind can be checked against its own table.
 */
const fashionSources = (kind: string) =>
  rows(T.fashion_db).flatMap(({ access }) => (access[0] === kind ? access.slice(1) : []));

/**
 * Every pair here starts with an item id. A shop cost is taken only when its type is ITEM, because
 * for AD its first element is an ad event, which `REFERENCES` checks apart. The price of a turn is
 * optional and is left out where a drop has none.
 */
export const AMOUNTS: Pair[] = [
  ...deep(T.drop_db).flatMap(row => [...row.dropItems, ...(row.turnPrice ? [row.turnPrice] : [])]),
  ...goods.flatMap(row => (row.costType === 'ITEM' ? [...row.items, row.cost] : row.items)),
  ...rows(T.equipment_db).flatMap(row => row.breakItems),
  ...rows(T.equipment_drop_order_db).flatMap(row => row.equipments),
  ...deep(T.equipment_slot_level_db).flatMap(row => row.costs),
  ...deep(T.treasure_level_db).flatMap(row => row.upgradeCosts),
  ...deep(T.relic_level_db).flatMap(row => [...row.upgradeCosts, ...row.breakItems]),
  ...[...deep(T.pet_level_db), ...deep(T.pet_star_db)].map(row => row.cost),
  ...rows(T.pet_db).map(row => row.repeatTransformItem),
  ...rows(T.wing_level_db).map(row => row.upgradeCost),
  ...rows(T.pvp_base_config_db).flatMap(row => [...row.winRewards, ...row.loseRewards]),
  ...[...deep(T.rank_reward_db), ...rows(T.channel_module_db)].flatMap(row => row.rewards),
  ...rows(T.weixin_login_reward_db).map(row => row.reward),
  ...adEvents.flatMap(row => row.rewrds),
];

/**
 * Some lists ask for more than a row names directly. Drop levels take `dropLvl + 1` as well, since
 * the next level is also shown. A monster of a wave is asked for at every stage, so 3 monsters and
 * 2 stages make 6 keys. A switch whose value has two parts split by a semicolon offers the
 * elements 0 and 1, and an index of 2 is reported.
 */
export const REFERENCES: RowReference[] = [
  [
    'items',
    ITEM_IDS,
    [
      ...rows(ITEM_ID),
      ...idsOf(AMOUNTS),
      ...keys(T.item_recover_db),
      ...keys(T.pet_skill_db),
      ...rows(T.item_merge_db).flatMap(row => [row.itemId, row.mergedItemId]),
      ...goods.map(row => row.mainCoinId),
      ...fashionSources('EQUIPMENT'),
    ],
  ],
  ['refills', keys(T.item_recover_db), adEvents.map(row => row.remainCountItemId)],
  [
    'drops',
    keys(T.drop_db),
    [
      'equipmentDrop_998',
      'equipmentDrop_999',
      ...keys(T.pet_turntable_icon_db),
      ...deep(T.stage_box_db).flatMap(row => row.dropIds),
      ...[...rows(T.map_drop_db), ...rows(T.pet_egg_db)].map(row => row.dropId),
      ...rows(T.gemstone_box_level_db).flatMap(row => [row.dropId, row.betterDropId]),
      ...[...rows(T.secret_realm_material_drop_db), ...rows(T.secret_realm_pet_drop_db)].flatMap(row => [
        row.monsterDropId,
        row.bossDropId,
      ]),
    ],
  ],
  [
    'skills',
    twoKeys(T.skill_db),
    [
      'finalSkill01/1',
      ...rows(T.pet_db).map(row => `${row.skillId}/1`),
      ...[...deep(T.treasure_skill_db), ...rows(T.relic_charact_db), ...rows(T.pet_skill_db)].map(
        row => row.skillId && `${row.skillId}/${row.skillLv}`,
      ),
    ],
  ],
  [
    'mark skills',
    twoKeys(T.treasure_skill_db),
    deep(T.treasure_level_db).flatMap(row => [
      `${row.treasureSkillId1}/${row.treasureSkill1Level}`,
      `${row.treasureSkillId2}/${row.treasureSkill2Level}`,
      `${row.treasureSkillId3}/${row.treasureSkill3Level}`,
    ]),
  ],
  [
    'entries with a class',
    keys(T.entry).filter(id => T.entry_logic[T.entry[id].logic].script),
    [...deep(T.skill_db).map(row => row.entryId), ...T.entry[ENTRY_ID.SKILL_SOUL_ATTACH].params.slice(1)],
  ],
  ['pet attacks', keys(T.pet_unique_skill_db), rows(T.pet_db).map(row => row.skillId)],
  ['pet qualities', keys(T.pet_quality_db), rows(T.pet_db).map(row => row.quality)],
  ['relic traits', keys(T.relic_charact_db), rows(T.relic_db).flatMap(row => idsOf(row.charactWeights))],
  [
    'qualities',
    keys(T.equipment_quality_db),
    [...ITEM_TABLES.flatMap(table => rows(table)), ...deep(T.treasure_level_db)].flatMap(row =>
      'quality' in row ? row.quality : [],
    ),
  ],
  [
    'attributes',
    keys(T.role_attribute_db),
    [
      ...rows(T.equipment_db).flatMap(row => row.baseAttributeNames),
      ...[
        ...rows(T.gemstone_db),
        ...rows(T.fashion_db),
        ...rows(T.relic_charact_db),
        ...rows(T.pet_skill_db),
        ...deep(T.pet_level_db),
      ].flatMap(row => row.attributeNames),
    ],
  ],
  ['clothes', keys(T.clothing_db), [...rows(T.equipment_db), ...rows(T.fashion_db)].map(row => row.clothingId)],
  ['wings', keys(T.wing_db), rows(T.wing_level_db).map(row => row.wingId)],
  ['goods', keys(T.shop_db), [...rows(SHOP_DB_ID), ...fashionSources('BUY')]],
  ['modules', keys(T.stage_module_db), stages.map(row => row.mapModuleId)],
  ['drop levels', keys(T.map_drop_db), stages.flatMap(row => [row.dropLvl, row.dropLvl + 1])],
  ['realm loot', keys(T.secret_realm_pet_drop_db), stages.map(row => row.secretRealmDropLvl)],
  [
    'realms',
    keys(T.instance_template_db).filter(id => id in T.instance_stage_wave_db),
    stages.flatMap(row => idsOf(row.templateWeights)),
  ],
  [
    'wave monsters',
    twoKeys(T.monster_db),
    deep(T.instance_stage_wave_db).flatMap(wave =>
      idsOf(wave.monsters).flatMap(id => stages.map(stage => `${stage.id}/${id}`)),
    ),
  ],
  [
    'wave figures',
    keys(T.monster_attack_eff_db),
    deep(T.instance_stage_wave_db).flatMap(wave => wave.monsters.map(([, , rig]) => `game/monster/${rig}`)),
  ],
  ['switches', keys(T.cop_db), [...rows(COP_DB_ID), ...adEvents.map(row => row.cdCopId)]],
  [
    'switch elements',
    rows(T.cop_db).flatMap(row => row.value.split(';').map((_, index) => `${row.id}/${index}`)),
    [...adEvents, ...channelRows].map(row => `${row.ratioCopId}/${row.ratioCopIndex}`),
  ],
  [
    'ad events',
    keys(T.ad_event_db),
    [
      ...rows(AD_EVENT_DB_ID),
      ...goods.map(row => (row.costType === 'AD' ? row.cost[0] : '')),
      ...rows(T.panel_db).flatMap(row => [row.triggerAdEventId, row.deamonAdEventId]),
    ],
  ],
  [
    'channel modules',
    keys(T.channel_module_db),
    [...rows(CHANNEL_MODULE_DB_ID), ...channelRows.map(row => row.moduleId)],
  ],
  ['tasks', keys(T.base_task_db), rows(T.invite_reward_db).map(row => row.baseTaskId)],
  ['play methods', keys(T.play_method_db), rows(PLAY_METHOD)],
];

/** What the rows of the stages and realms on a map name there, and what the map names in them. */
export function mapReferences(path: string, { actors, pathPoints }: StageMapJson): RowReference[] {
  const standing = (...kinds: string[]) => actors.filter(actor => kinds.includes(actor.category)).map(({ id }) => id);
  // A stage whose module does not exist is passed over here instead of throwing; `REFERENCES`
  // reports it under "modules".
  const stagesHere = stages.filter(stage => T.stage_module_db[stage.mapModuleId]?.readPath === path);
  // Pairs of chest id and chest row. Each stage on the map needs an entry in `stage_box_db`, even
  // an empty one, because `Object.entries` throws on undefined.
  const chests = stagesHere.flatMap(stage => Object.entries(T.stage_box_db[stage.id]));
  // The monsters of every realm played on this map, each as its id, the point where it appears and
  // its rig.
  const waves = rows(T.instance_template_db)
    .filter(realm => realm.mapCfgUrl === path)
    .flatMap(realm => rows(T.instance_stage_wave_db[realm.id]).flatMap(wave => wave.monsters));
  // A chest's `dropPosName` is only the start of a point's name: "drop" asks for the point
  // "drop1". Points with higher numbers are not asked for.
  const points = [...chests.map(([, chest]) => `${chest.dropPosName}1`), ...waves.map(([, point]) => point)];
  // The first two lists look from the tables to the map. The ones per stage look back from the map
  // to the tables, separately, since stages that share a map each need rows for all the chests and
  // monsters standing on it. A map without stages gets only the first two.
  return [
    [`points of ${path}`, keys(pathPoints), points],
    [`figures of ${path}`, standing('BOX', 'MONSTER', 'BOSS'), [...idsOf(chests), ...waves.map(([, , rig]) => rig)]],
    ...stagesHere.map(({ id }): RowReference => {
      // Chests and monsters go into one list because the actors they are compared with are also
      // taken together.
      const known = [...keys(T.stage_box_db[id]), ...keys(T.monster_db[id])];
      return [`chests and monsters of stage ${id}`, known, standing('BOX', 'MONSTER', 'BOSS')];
    }),
  ];
}

/** A line for each name that leads nowhere, with the tables that hold it. */
export function danglingNames(references: RowReference[]): string[] {
  // A list whose names are all known adds nothing, so an empty result means that every name was
  // found.
  return references.flatMap(([what, existing, named]) => {
    // The empty name counts as known, so that a row can leave a reference blank.
    const known = new Set(['', ...existing]);
    // Turned into text before the duplicates go, so that 3 and "3" make one line, however many
    // rows use them.
    return [...new Set(named.map(String))]
      .filter(name => !known.has(name))
      .map(name => {
        // A plain search of each table's text for the name in quotes, as a key or as a value. It
        // can therefore also list a table that holds the same word for another purpose, and it
        // misses a value stored as a number.
        const holders = Object.entries(T).filter(([, table]) => JSON.stringify(table).includes(`"${name}"`));
        const files = holders.map(([table]) => `content/tables/${table}.ts`).join(', ');
        // A name put together from two columns, such as "flash/2", may stand in no table as a
        // whole; then the line gives just the folder.
        return `${files || 'content/tables'}: ${name} is none of the ${what}`;
      });
  });
}
