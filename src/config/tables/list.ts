/*
 * Lists the tables with their layouts and derives the types of their rows from that list.
 * `TABLE_RULES` is the only part that exists at run time, where `db` walks it to build the
 * accessors; the rest is worked out by the compiler. The row types come from the neighbouring
 * files and are joined to the rules by table name. A new table needs a rule here and, if its
 * fields are to be typed, a row type in one of those files.
 */
import type { CombatTables } from './combat';
import type { ContestTables } from './contests';
import type { HeroTables } from './hero';
import type { ItemTables } from './items';
import type { PetTables } from './pets';
import type { PlatformTables } from './platform';
import type { ProgressTables } from './progress';
import type { StageTables } from './stages';
import type { StoneTables } from './stones';

/** Every table of the database with its layout: rows by id (m), by two keys (mm), or a list for each id (ma). */
export const TABLE_RULES = {
  ad_event_db: 'm',
  announcement_db: 'ma',
  base_task_db: 'm',
  channel_module_db: 'm',
  channel_slot_db: 'mm',
  channel_trigger_db: 'ma',
  clothing_db: 'm',
  collision_detection_db: 'm',
  cop_db: 'm',
  drop_db: 'ma',
  entry: 'm',
  entry_logic: 'm',
  equipment_db: 'm',
  equipment_drop_order_db: 'm',
  equipment_part_db: 'm',
  equipment_quality_db: 'm',
  equipment_quality_eff_db: 'm',
  equipment_slot_level_db: 'mm',
  fashion_db: 'm',
  gemstone_base_config_db: 'm',
  gemstone_box_level_db: 'm',
  gemstone_db: 'm',
  gemstone_quality_db: 'm',
  gemstone_slot_db: 'm',
  guide_db: 'ma',
  instance_stage_wave_db: 'mm',
  instance_template_db: 'm',
  invite_reward_db: 'm',
  item_access_db: 'm',
  item_db: 'm',
  item_merge_db: 'm',
  item_recover_db: 'm',
  logic_task_db: 'm',
  map_drop_db: 'm',
  mark_db: 'm',
  mark_pool_db: 'm',
  monster_attack_eff_db: 'm',
  monster_db: 'mm',
  panel_button_click_statistic_db: 'mm',
  panel_db: 'm',
  perform_behavior_db: 'm',
  perform_script_db: 'm',
  pet_base_config_db: 'm',
  pet_db: 'm',
  pet_egg_db: 'm',
  pet_level_db: 'mm',
  pet_quality_db: 'm',
  pet_skill_book_db: 'm',
  pet_skill_db: 'm',
  pet_skill_lock_price_db: 'm',
  pet_skill_quality_db: 'm',
  pet_star_db: 'mm',
  pet_turntable_icon_db: 'mm',
  pet_turntable_quality_db: 'm',
  pet_unique_skill_db: 'm',
  play_method_db: 'm',
  postbox_custom_db: 'm',
  pvp_AI_db: 'm',
  pvp_base_config_db: 'm',
  pvp_level_db: 'm',
  pvp_skill_pool: 'm',
  random_name_db: 'm',
  rank_reward_db: 'mm',
  relic_charact_db: 'm',
  relic_db: 'm',
  relic_level_db: 'mm',
  relic_quality_db: 'm',
  relic_slot_db: 'm',
  role_attribute_db: 'm',
  role_level_db: 'm',
  secondary_game_config_db: 'm',
  secondary_game_follow_soldier_db: 'm',
  secondary_game_role_level_db: 'ma',
  secret_realm_base_config_db: 'm',
  secret_realm_material_drop_db: 'm',
  secret_realm_pet_drop_db: 'm',
  secret_realm_relic_drop_db: 'm',
  series_task_db: 'm',
  shop_db: 'm',
  skill_db: 'mm',
  spine_db: 'm',
  stage_box_db: 'mm',
  stage_db: 'm',
  stage_module_db: 'm',
  statistical_item_change_reason_config: 'm',
  statistical_sid_config: 'm',
  track_series_task_db: 'm',
  treasure_db: 'm',
  treasure_level_db: 'mm',
  treasure_skill_db: 'mm',
  vip_db: 'm',
  weixin_login_reward_db: 'm',
  wing_base_config_db: 'm',
  wing_db: 'm',
  wing_level_db: 'm',
} as const;

/**
 * Relies on the `as const` above. Without it each rule would widen to `string`, `TablesOfRule`
 * would match no table and the keyed accessors would vanish from the type of `db`.
 */
export type TableName = keyof typeof TABLE_RULES;
/**
 * Takes one rule or a union of them and gives the names of the tables that follow it.
 * `TablesOfRule<'mm' | 'ma'>` contains `skill_db` and `drop_db` but not `item_db`.
 */
export type TablesOfRule<Rule> = {
  /**
   * Each name maps to itself or to `never`. Indexing the result with `TableName` then joins the
   * values into a union, in which `never` disappears.
   */
  [Name in TableName]: (typeof TABLE_RULES)[Name] extends Rule ? Name : never;
}[TableName];

/**
 * An intersection, so its keys are those of all nine lists together. A table declared in two of
 * them would have to satisfy both row types at once, so keep each in one list.
 */
type RowTypes = CombatTables &
  ContestTables &
  HeroTables &
  ItemTables &
  PetTables &
  PlatformTables &
  ProgressTables &
  StageTables &
  StoneTables;

/** A row of the table. Of some tables no field is read. */
export type Row<Name extends TableName> = Name extends keyof RowTypes ? RowTypes[Name] : Record<string, unknown>;

/** All rows of the table, in its layout. */
export type Rows<Name extends TableName> = {
  /**
   * The index after the closing brace picks one of these three by the table's rule.
   * `Rows<'item_db'>` has rule `m` and becomes `Record<string, ItemRow>`.
   */
  m: Record<string, Row<Name>>;
  /**
   * The outer key is the first id and the inner one the second, in the order `_get2` takes them:
   * `skill_db` gives a `SkillRow` after two steps.
   */
  mm: Record<string, Record<string, Row<Name>>>;
  /**
   * The second step is a position in an array, counted from 0, so the order of the rows under an
   * id carries meaning: in `drop_db`, only the first row's `type` counts.
   */
  ma: Record<string, Row<Name>[]>;
}[(typeof TABLE_RULES)[Name]];
