// The content build checks resource paths. This holds the tables against each other.
import { readFileSync } from 'node:fs';
import { describe, expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { Condition } from '@/config/conditions/Condition';
import { EXPRESSION } from '@/config/conditions/EXPRESSION';
import { AD_EVENT_DB_ID } from '@/config/ids/adEvents';
import { CHANNEL_MODULE_DB_ID, COP_DB_ID, ENTRY_ID, SHOP_DB_ID } from '@/config/ids/rows';
import { PLAY_METHOD } from '@/config/kinds';
import { TABLES } from './database';
import { sum } from './rules/numbers';

type Key = string | number;
type Pair = readonly [Key, ...unknown[]];

const T = TABLES;
const rows = Object.values;
const keys = Object.keys;
const deep = <Row>(table: Record<string, Record<string, Row> | Row[]>): Row[] =>
  rows(table).flatMap(group => rows(group));
const idsOf = (pairs: readonly Pair[]) => pairs.map(([id]) => id);
const twoKeys = (table: Record<string, object>) =>
  keys(table).flatMap(id => keys(table[id]).map(second => `${id}/${second}`));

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
const ITEM_IDS = ITEM_TABLES.flatMap(table => keys(table));
const goods = rows(T.shop_db);
const stages = rows(T.stage_db);
const adEvents = rows(T.ad_event_db);
const channelRows = [...deep(T.channel_slot_db), ...deep(T.channel_trigger_db)];
const fashionSources = (kind: string) =>
  rows(T.fashion_db).flatMap(({ access }) => (access[0] === kind ? access.slice(1) : []));

const AMOUNTS: Pair[] = [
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

const REFERENCES: [what: string, existing: string[], named: Key[]][] = [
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

describe('every row that is named exists', () => {
  test.each(REFERENCES)('%s', (_, existing, named) => {
    const known = new Set(['', ...existing]);
    expect(named.length).toBeGreaterThan(0);
    expect(named.filter(id => !known.has(String(id)))).toEqual([]);
  });
});

test('no id stands in two of the tables that become items', () => {
  expect(new Set(ITEM_IDS).size).toBe(ITEM_IDS.length);
});

test('every amount is a whole number above 0, and no field is lost on the way to JSON', () => {
  expect(AMOUNTS.filter(([, amount]) => !Number.isInteger(amount) || Number(amount) <= 0)).toEqual([]);
  const lost: string[] = [];
  JSON.stringify(T, (field, value) => {
    const isBroken =
      typeof value === 'string'
        ? /undefined|NaN/.test(value)
        : value === undefined || (typeof value === 'number' && !Number.isFinite(value));
    if (isBroken) lost.push(field);
    return value;
  });
  expect(lost).toEqual([]);
});

test('conditions use only terms that exist, and no lone "="', () => {
  const conditions = [
    ...[...deep(T.drop_db), ...goods, ...rows(T.wing_db)].map(row => row.condition),
    ...[...rows(T.play_method_db), ...rows(T.relic_slot_db)].map(row => row.unlockCondition),
  ];
  const operands: string[] = [];
  for (const condition of conditions) Condition.tryAnalysisCondition(condition, operand => operands.push(operand));
  expect(operands.filter(operand => !EXPRESSION.isKnown(operand))).toEqual([]);
  expect(conditions.filter(condition => /[^<>=!]=(?!=)/.test(condition))).toEqual([]);
});

test('the odds that the screens show for a drop table sum to 1', () => {
  for (const table of rows(T.drop_db).filter(([first]) => first.type === 'TABLE')) {
    expect(sum(table.map(row => row.dropProbability)), table[0].id).toBeCloseTo(1, 3);
  }
});

test('each chapter ends with a boss stronger than the one before', () => {
  const life = stages
    .filter(stage => stage.mapModuleId % 100 >= 10)
    .map(stage => T.monster_db[stage.id].boss.attributes[0][1]);
  expect(life).toHaveLength(53);
  expect(life).toEqual(life.toSorted((a, b) => a - b));
});

test('a piece of clothing takes nothing off the hero that its rig does not mean to hide', () => {
  const slotsOf = (path: string) => keys(JSON.parse(readFileSync(`content/${path}.json`, 'utf8')).skins.normal);
  const ownSlots = slotsOf('skeletons/hero');
  for (const { id, partSpine, attachments } of rows(T.clothing_db)) {
    const changed = attachments.map(([slot]) => slot).filter(slot => ownSlots.includes(slot));
    expect(slotsOf(partSpine), id).toEqual(expect.arrayContaining(changed));
  }
});
