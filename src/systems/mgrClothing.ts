import * as v from 'valibot';
import { ITEM_CATEGORY } from '@/config/Const';
import { db } from '@/config/db';
import { FASHION_ACCESS } from '@/config/kinds';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { StatisticalManager } from '@/platform/StatisticalManager';
import type { Attributes } from '@/systems/data/BatchData';
import { dropDamaged } from '@/systems/data/schemas';
import { addNamedLines } from '@/systems/rules/attributes';
import { isMaterialMode } from '@/systems/rules/switches';
import { mgrEquipment } from './mgrEquipment';
import { mgrItems } from './mgrItems';

/** The wardrobe. Every fashion that is owned adds its attributes; the worn ones only change the look. */
export class mgrClothing extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrClothing';

  /** By part; null once a fashion was taken off. */
  private static wearedFashions: Partial<Record<string, string | null>> = {};

  static override registerCombineConfig(): void {
    mgrItems.registerCombineConfigFunc(this.RECORD_KEY, this, items =>
      // A fashion's `access` holds ids, which the item dialog would print as they are.
      mgrItems.addItemRows(items, db.get_fashion_db(), { category: ITEM_CATEGORY.FASHION, access: [] }),
    );
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
  }

  static override loadRecord(): void {
    const known = v.nullable(v.picklist(Object.keys(db.get_fashion_db())));
    this.wearedFashions = dropDamaged(this.readRecord({ wearedFashions: {} }).wearedFashions, known);
  }

  static override saveRecord(): void {
    this.writeRecord({ wearedFashions: this.wearedFashions });
  }

  /** Whether a fashion is owned. In material mode all are. */
  static isFashionUnlock(fashionId: string): boolean {
    return mgrItems.getItemAmount(fashionId) > 0 || isMaterialMode();
  }

  /** Whether a fashion waits to be claimed, because one of its pieces of equipment was once received. */
  static isFashinCanUnlock(fashionId: string): boolean {
    const [mode, ...equipmentIds] = db.get_from_fashion_db(fashionId)?.access ?? [];
    if (mode !== FASHION_ACCESS.EQUIPMENT || this.isFashionUnlock(fashionId)) return false;
    return equipmentIds.some(itemId => mgrEquipment.isEquipmentGoted(itemId));
  }

  static isHaveFashionUnlock(): boolean {
    return Object.keys(db.get_fashion_db()).some(fashionId => this.isFashinCanUnlock(fashionId));
  }

  static unlockFashion(fashionId: string): boolean {
    const row = db.get_from_fashion_db(fashionId);
    if (!row || !this.isFashinCanUnlock(fashionId)) return false;
    mgrItems.addItemAmount(fashionId, 1);
    StatisticalManager.commonEvent(row.statistics);
    return true;
  }

  static wearFashion(fashionId: string): boolean {
    const row = db.get_from_fashion_db(fashionId);
    if (!row || !this.isFashionUnlock(fashionId)) return false;
    this.dress(row.part, fashionId);
    return true;
  }

  static takeOffFashion(part: string): boolean {
    this.dress(part, null);
    return true;
  }

  static getFashionByPart(part: string): string | undefined {
    return this.wearedFashions[part] ?? undefined;
  }

  static getAllHaveFashionIds(): string[] {
    return Object.keys(db.get_fashion_db()).filter(fashionId => this.isFashionUnlock(fashionId));
  }

  static getFashionAttributes(fashionIds: readonly string[]): Attributes {
    const sum: Attributes = {};
    for (const fashionId of fashionIds) addNamedLines(sum, db.get_from_fashion_db(fashionId));
    return sum;
  }

  /** The hero's look: on each part the worn fashion, or else the equipment. */
  static getCurAllPartClothingIds(): string[] {
    const look = mgrEquipment.getCurAllPartClothingIds();
    for (const [part, fashionId] of Object.entries(this.wearedFashions)) {
      const clothingId = fashionId && db.get_from_fashion_db(fashionId)?.clothingId;
      if (clothingId) look[part] = clothingId;
    }
    return Object.values(look);
  }

  private static dress(part: string, fashionId: string | null): void {
    this.wearedFashions[part] = fashionId;
    this.saveRecord();
    MsgHandler.sendMsg(MESSAGE.MSG_WEAR_FASHION);
  }
}
