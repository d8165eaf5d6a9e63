import { EQUIPMENT_PART, ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import type { RoleLevelRow } from '@/config/tables/hero';
import { GROWTH_LIMIT } from '@/contract/limits';
import { isGuard } from '@/contract/rankings';
import { pointsSchema } from '@/contract/shapes';
import { isMap } from '@/foundation/helpers/data';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Tools } from '@/foundation/Tools';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { guardAttributes } from '@/systems/arena/guards';
import { type Attributes, type BaseData, type BatchData, baseValue, type EntryData } from '@/systems/data/BatchData';
import type { BatchUserData, RankUserItem, RoleData } from '@/systems/data/RankUserItem';
import { dropDamaged, ordinalOrFirst } from '@/systems/data/schemas';
import { addAttributes, addNamedLines, heroSideData, skillEntry } from '@/systems/rules/attributes';
import { pay } from '@/systems/rules/costs';
import { mgrTip } from '@/ui/tips/mgrTip';
import { mgrClothing } from './mgrClothing';
import { mgrEquipment } from './mgrEquipment';
import { mgrGemstone } from './mgrGemstone';
import { mgrItems } from './mgrItems';
import { mgrPet } from './mgrPet';
import { mgrRelic } from './mgrRelic';
import { mgrTreasure } from './mgrTreasure';
import { mgrWing } from './mgrWing';

/** The table's rows end here; higher levels are derived from this one. */
const LAST_TABLE_LEVEL = 500;
/** Past the table, what a level offers grows by a factor for each level of each of these spans. */
const GROWTH_SPANS = [
  { from: 500, to: 1000, factor: 1.05 },
  { from: 1000, to: 2000, factor: 1.025 },
  { from: 2000, to: 3000, factor: 1.01 },
];
const MAX_DAMAGE_REDUCTION = 0.9;
const ATTRIBUTE_VERSION = { TENFOLD: 1, CURRENT: 2 };
const LEVEL_UP_EVENT = 72005;

interface RoleRecord {
  level: number;
  roleData: RoleData;
  changeAttributeVersionId: number;
}

/** What a hero's battle data is summed from, be he the player's or another's. */
type Growth = Omit<BatchUserData, 'power' | 'clothingIds'>;

const newRecord = (): RoleRecord => ({ level: 1, roleData: { attributes: {} }, changeAttributeVersionId: 0 });

/** The hero's level and chosen points, and the one place where all growth is summed for battle. */
export class mgrRole extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrRole';

  private static saved = newRecord();

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    this.changeAttribute();
  }

  static override loadRecord(): void {
    this.saved = this.readRecord(newRecord());
    const { level, roleData } = this.saved;
    this.saved.level = ordinalOrFirst(level, GROWTH_LIMIT.roleLevel);
    roleData.attributes = isMap(roleData.attributes) ? dropDamaged(roleData.attributes, pointsSchema) : {};
  }

  static override saveRecord(): void {
    this.writeRecord(this.saved);
  }

  static getLevel(): number {
    return this.saved.level;
  }

  static getRoleData(): RoleData {
    return this.saved.roleData;
  }

  static getLevelProgress(): [exp: number, needExp: number] {
    return [mgrItems.getItemAmount(ITEM_ID.EXP), this.getRoleLevelDb(this.saved.level)?.needExp ?? 0];
  }

  static hasNextLevel(): boolean {
    return this.getRoleLevelDb(this.saved.level + 1) !== null;
  }

  static isCanLevelUp(bShowTip = false): boolean {
    if (!this.hasNextLevel()) {
      if (bShowTip) mgrTip.showMsgTip('已满级');
      return false;
    }
    const [exp, needExp] = this.getLevelProgress();
    return exp >= needExp;
  }

  static getRoleLevelDb(level: number): RoleLevelRow | null {
    if (level > GROWTH_LIMIT.roleLevel) return null;
    const rows = db.get_role_level_db();
    rows[level] ??= deriveLevelRow(rows[LAST_TABLE_LEVEL], level);
    return rows[level];
  }

  /** Raises the level and adds the chosen ones of the points that the old level offered. */
  static tryLevelUp(chosenNames: readonly string[], bFree = false): boolean {
    const row = this.getRoleLevelDb(this.saved.level);
    if (!row || !(bFree ? this.hasNextLevel() : this.isCanLevelUp(true))) return false;

    if (!bFree) pay([[ITEM_ID.EXP, row.needExp]]);
    this.saved.level += 1;
    StatisticalManager.commonEvent(LEVEL_UP_EVENT, this.saved.level);
    this.addPoints(row, chosenNames);
    return true;
  }

  /** Adds points that a level offered, also when the hero has left it behind. */
  static addPoints(row: RoleLevelRow | null, chosenNames: readonly string[]): void {
    addNamedLines(this.saved.roleData.attributes, row ?? undefined, chosenNames);
    this.saveRecord();
    MsgHandler.sendMsg(MESSAGE.ROLE_LEVEL_UP);
  }

  static getInitialBaseData(level: number): BaseData {
    return heroSideData(initialAttributes(level));
  }

  /** A hero of the player's level who has grown in no way. The game doesn't ask this: `sumGrowth` starts anew. */
  static getClearDataBatch(): BatchData {
    return { baseData: this.getInitialBaseData(this.saved.level), entries: [] };
  }

  /** The player's hero. Each call makes a new record, which the caller may change. */
  static getBatchData(): BatchData {
    return this.sumGrowth(this.getGrowth());
  }

  /** The hero of a ranking entry. */
  static getRankUserBatchData(item: RankUserItem): BatchData {
    const batch = this.sumGrowth(item.batchUserData);
    if (isGuard(item)) Object.assign(batch.baseData, guardAttributes(item));
    return batch;
  }

  /** The player's growth; its maps are the live ones of their managers. */
  static getGrowth(): Growth {
    return {
      level: this.saved.level,
      roleData: this.saved.roleData,
      wearedEquipments: mgrEquipment.wearedEquipments,
      equipmentSlotLevels: mgrEquipment.equipmentSlotLevels,
      wearedTreasures: mgrTreasure.wearedTreasures,
      wearedRelics: mgrRelic.wearedRelics,
      haveFashionIds: mgrClothing.getAllHaveFashionIds(),
      wearedGemstones: mgrGemstone.wearedGemstones,
      wingId: mgrWing.getShowWingId(),
      wingLevel: mgrWing.getLevel(),
      petData: mgrPet.getFollowPet() ?? null,
    };
  }

  static getRoleEntries(treasures = mgrTreasure.wearedTreasures, relics = mgrRelic.wearedRelics): EntryData[] {
    const stoneSkills = Object.entries(mgrTreasure.getCurSkillArr(treasures));
    const stoneEntries = stoneSkills.flatMap(([skillId, level]) => skillEntry(skillId, level) ?? []);
    return [...stoneEntries, ...Object.values(mgrRelic.getCurSkillArr(relics))];
  }

  /** The fight power of a batch; with `added` and `removed`, as it would be after that exchange. */
  static calcFightPower(
    { baseData }: BatchData,
    added?: Readonly<Attributes> | null,
    removed?: Readonly<Attributes> | null,
  ): number {
    const value = (key: string) => baseValue(baseData, key) + ((added?.[key] ?? 0) - (removed?.[key] ?? 0));
    const raised = (amount: number, ...ratios: string[]) =>
      ratios.reduce((product, ratio) => product * (1 + value(ratio)), amount);

    const attack = raised(value('ATTACK'), 'BASE_ATTACK_RATIO', 'FINAL_ATTACK_RATIO', 'PET_ATTACK_RATIO');
    const defense = raised(value('DEFENSE'), 'BASE_DEFENSE_RATIO', 'FINAL_DEFENSE_RATIO', 'PET_DEFENCE_RATIO');
    const life = raised(value('HP'), 'BASE_HP_RATIO', 'FINAL_HP_RATIO', 'PET_HP_RATIO');
    return Math.floor(raised(attack * 10 + defense * 10 + life, 'WING_DAMAGE_INCREASE', 'WING_DAMAGE_REDUCTION'));
  }

  /** What the hero's fight power gains by an exchange of attributes. Pass `batch` when asking for many. */
  static calcPowerChange(
    added: Readonly<Attributes>,
    removed: Readonly<Attributes>,
    batch = this.getBatchData(),
  ): number {
    return this.calcFightPower(batch, added, removed) - this.calcFightPower(batch);
  }

  /** The order is fixed, so that every device comes to the same sum to the last digit. */
  private static sumGrowth(growth: Growth): BatchData {
    const { wearedTreasures, wearedRelics } = growth;
    const sum = initialAttributes(growth.level);
    addAttributes(sum, growth.roleData.attributes);
    for (const part of Object.values(EQUIPMENT_PART)) {
      const unit = growth.wearedEquipments[part];
      if (unit) addAttributes(sum, mgrEquipment.getEquipmentAttr(unit, growth.equipmentSlotLevels));
    }
    addAttributes(sum, mgrTreasure.getTreasureAttributes(wearedTreasures, wearedRelics));
    addAttributes(sum, mgrRelic.getRelicCharacterAttributes(wearedRelics));
    addAttributes(sum, mgrClothing.getFashionAttributes(growth.haveFashionIds));
    addAttributes(sum, mgrGemstone.getGemstoneAttributes(growth.wearedGemstones));
    if (growth.wingId) addAttributes(sum, mgrWing.getLevelAttributes(growth.wingLevel));
    addAttributes(sum, mgrPet.getAttributes(growth.petData));
    sum.DAMAGE_REDUCTION = Math.min(MAX_DAMAGE_REDUCTION, sum.DAMAGE_REDUCTION);
    return { baseData: heroSideData(sum), entries: this.getRoleEntries(wearedTreasures, wearedRelics) };
  }

  /** One version of the record held the points tenfold; those before and after it hold them as they are. */
  private static changeAttribute(): void {
    const { changeAttributeVersionId: version, roleData } = this.saved;
    if (version >= ATTRIBUTE_VERSION.CURRENT) return;
    if (version === ATTRIBUTE_VERSION.TENFOLD) {
      for (const name of Object.keys(roleData.attributes)) roleData.attributes[name] /= 10;
    }
    this.saved.changeAttributeVersionId = ATTRIBUTE_VERSION.CURRENT;
    this.saveRecord();
  }
}

function initialAttributes(level: number): Attributes {
  const attributes: Attributes = { LEVEL: level };
  for (const row of Object.values(db.get_role_attribute_db())) attributes[row.attributeId] = row.defaultValue;
  return attributes;
}

function deriveLevelRow(last: RoleLevelRow, level: number): RoleLevelRow {
  const grow = (value: number) =>
    GROWTH_SPANS.reduce(
      (grown, { from, to, factor }) => grown * factor ** (Tools.clamp(level, from, to) - from),
      value,
    );
  return {
    level,
    needExp: Math.ceil(level / LAST_TABLE_LEVEL) * last.needExp,
    attributeNames: [...last.attributeNames],
    attributeValues: last.attributeValues.map(grow),
  };
}
