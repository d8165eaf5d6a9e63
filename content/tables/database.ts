/*
 * Gathers all tables into one object and turns it into the document that the game loads. The table
 * modules are evaluated on import, so TABLES holds finished rows. The default export then passes
 * each table through `tableJson`, which adds its name, its rule and the types of its fields, and
 * files the result under the table's name. TABLES is exported by itself as well, so that the tests
 * can look at typed rows without the wrapping.
 */
import type { TableJson } from '@/config/DataBase';
import { type Rows, TABLE_RULES, type TableName } from '@/config/tables/list';
import ad_event_db from './ad_event_db';
import announcement_db from './announcement_db';
import base_task_db from './base_task_db';
import channel_module_db from './channel_module_db';
import channel_slot_db from './channel_slot_db';
import channel_trigger_db from './channel_trigger_db';
import clothing_db from './clothing_db';
import collision_detection_db from './collision_detection_db';
import cop_db from './cop_db';
import drop_db from './drop_db';
import entry from './entry';
import entry_logic from './entry_logic';
import equipment_db from './equipment_db';
import equipment_drop_order_db from './equipment_drop_order_db';
import equipment_part_db from './equipment_part_db';
import equipment_quality_db from './equipment_quality_db';
import equipment_slot_level_db from './equipment_slot_level_db';
import fashion_db from './fashion_db';
import gemstone_base_config_db from './gemstone_base_config_db';
import gemstone_box_level_db from './gemstone_box_level_db';
import gemstone_db from './gemstone_db';
import gemstone_quality_db from './gemstone_quality_db';
import gemstone_slot_db from './gemstone_slot_db';
import guide_db from './guide_db';
import instance_stage_wave_db from './instance_stage_wave_db';
import instance_template_db from './instance_template_db';
import invite_reward_db from './invite_reward_db';
import item_db from './item_db';
import item_merge_db from './item_merge_db';
import item_recover_db from './item_recover_db';
import map_drop_db from './map_drop_db';
import mark_db from './mark_db';
import mark_pool_db from './mark_pool_db';
import monster_attack_eff_db from './monster_attack_eff_db';
import monster_db from './monster_db';
import panel_button_click_statistic_db from './panel_button_click_statistic_db';
import panel_db from './panel_db';
import pet_db from './pet_db';
import pet_egg_db from './pet_egg_db';
import pet_level_db from './pet_level_db';
import pet_quality_db from './pet_quality_db';
import pet_skill_book_db from './pet_skill_book_db';
import pet_skill_db from './pet_skill_db';
import pet_skill_lock_price_db from './pet_skill_lock_price_db';
import pet_star_db from './pet_star_db';
import pet_turntable_icon_db from './pet_turntable_icon_db';
import pet_turntable_quality_db from './pet_turntable_quality_db';
import pet_unique_skill_db from './pet_unique_skill_db';
import play_method_db from './play_method_db';
import pvp_AI_db from './pvp_AI_db';
import pvp_base_config_db from './pvp_base_config_db';
import pvp_skill_pool from './pvp_skill_pool';
import random_name_db from './random_name_db';
import rank_reward_db from './rank_reward_db';
import relic_charact_db from './relic_charact_db';
import relic_db from './relic_db';
import relic_level_db from './relic_level_db';
import relic_quality_db from './relic_quality_db';
import relic_slot_db from './relic_slot_db';
import role_attribute_db from './role_attribute_db';
import role_level_db from './role_level_db';
import { fieldTypes } from './rules/fieldTypes';
import secondary_game_config_db from './secondary_game_config_db';
import secondary_game_follow_soldier_db from './secondary_game_follow_soldier_db';
import secondary_game_role_level_db from './secondary_game_role_level_db';
import secret_realm_base_config_db from './secret_realm_base_config_db';
import secret_realm_material_drop_db from './secret_realm_material_drop_db';
import secret_realm_pet_drop_db from './secret_realm_pet_drop_db';
import secret_realm_relic_drop_db from './secret_realm_relic_drop_db';
import shop_db from './shop_db';
import skill_db from './skill_db';
import stage_box_db from './stage_box_db';
import stage_db from './stage_db';
import stage_module_db from './stage_module_db';
import treasure_db from './treasure_db';
import treasure_level_db from './treasure_level_db';
import treasure_skill_db from './treasure_skill_db';
import vip_db from './vip_db';
import weixin_login_reward_db from './weixin_login_reward_db';
import wing_db from './wing_db';
import wing_level_db from './wing_level_db';

/**
 * The mapped type asks for exactly one entry for each TableName, with rows of the matching shape,
 * so a table that is forgotten or misnamed does not compile. That is also why the empty tables at
 * the end are spelled out. In the shorthand entries the name of the import is the name of the
 * table: renaming an import would rename the table in the document. A new table needs its import,
 * its line here and its entry in the list of table rules.
 */
export const TABLES: { [Name in TableName]: Rows<Name> } = {
  ad_event_db,
  announcement_db,
  base_task_db,
  channel_module_db,
  channel_slot_db,
  channel_trigger_db,
  clothing_db,
  collision_detection_db,
  cop_db,
  drop_db,
  entry,
  entry_logic,
  equipment_db,
  equipment_drop_order_db,
  equipment_part_db,
  equipment_quality_db,
  equipment_slot_level_db,
  fashion_db,
  gemstone_base_config_db,
  gemstone_box_level_db,
  gemstone_db,
  gemstone_quality_db,
  gemstone_slot_db,
  guide_db,
  instance_stage_wave_db,
  instance_template_db,
  invite_reward_db,
  item_db,
  item_merge_db,
  item_recover_db,
  map_drop_db,
  mark_db,
  mark_pool_db,
  monster_attack_eff_db,
  monster_db,
  panel_button_click_statistic_db,
  panel_db,
  pet_db,
  pet_egg_db,
  pet_level_db,
  pet_quality_db,
  pet_skill_book_db,
  pet_skill_db,
  pet_skill_lock_price_db,
  pet_star_db,
  pet_turntable_icon_db,
  pet_turntable_quality_db,
  pet_unique_skill_db,
  play_method_db,
  pvp_AI_db,
  pvp_base_config_db,
  pvp_skill_pool,
  random_name_db,
  rank_reward_db,
  relic_charact_db,
  relic_db,
  relic_level_db,
  relic_quality_db,
  relic_slot_db,
  role_attribute_db,
  role_level_db,
  secondary_game_config_db,
  secondary_game_follow_soldier_db,
  secondary_game_role_level_db,
  secret_realm_base_config_db,
  secret_realm_material_drop_db,
  secret_realm_pet_drop_db,
  secret_realm_relic_drop_db,
  shop_db,
  skill_db,
  stage_box_db,
  stage_db,
  stage_module_db,
  treasure_db,
  treasure_level_db,
  treasure_skill_db,
  vip_db,
  weixin_login_reward_db,
  wing_db,
  wing_level_db,
  // The game has no quests, mail or cutscenes yet, and reads nothing of the rest.
  equipment_quality_eff_db: {},
  item_access_db: {},
  logic_task_db: {},
  perform_behavior_db: {},
  perform_script_db: {},
  pet_base_config_db: {},
  pet_skill_quality_db: {},
  postbox_custom_db: {},
  pvp_level_db: {},
  series_task_db: {},
  spine_db: {},
  statistical_item_change_reason_config: {},
  statistical_sid_config: {},
  track_series_task_db: {},
  wing_base_config_db: {},
};

/**
 * The same rules under a wider type. `Object.entries` hands out table names as plain strings, and
 * these could not index the narrower type of TABLE_RULES.
 */
const rules: Record<string, string> = TABLE_RULES;

/**
 * Wraps one table for the document. `datas` goes in unchanged, with whatever nesting it has. The
 * rows are pulled out of it only so that `fieldTypes` can see them, and an empty table hands it an
 * empty list.
 */
function tableJson(name: string, datas: Record<string, object>): TableJson {
  const rule = rules[name];
  // Rule `m` means that the table maps an id straight to a row. Under any other rule it maps a key
  // to a group of rows, so one more level is opened: `drop_db` has an array of rows under each id,
  // and `equipment_slot_level_db` has the levels of each part. The rule must fit the nesting. With
  // `m` on a nested table, whole groups would be taken for rows, and without it on a flat table
  // the fields of a row would be taken for rows. Either way the field types would come out wrong.
  const rows = rule === 'm' ? Object.values(datas) : Object.values(datas).flatMap(group => Object.values(group));
  return { name, rule, datas, fieldName_2_type: fieldTypes(rows) };
}

/** The document `cfg/db`. It bears the date of the current announcement, so that equal tables give an equal file. */
export default {
  __export_date: Object.keys(announcement_db)[0],
  ...Object.fromEntries(Object.entries(TABLES).map(([name, datas]) => [name, tableJson(name, datas)])),
};
