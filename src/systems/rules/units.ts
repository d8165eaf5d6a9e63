import * as v from 'valibot';
import { ATTRIBUTE, type ITEM_CATEGORY, ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import type { ItemData, ItemParam, Unit, Worn } from '@/config/ItemData';
import { mgrSound } from '@/foundation/mgrSound';
import { baseValue } from '@/systems/data/BatchData';
import { dropDamaged } from '@/systems/data/schemas';
import { mgrItems } from '@/systems/mgrItems';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { canPay, grantWithTip, type Price, pay } from './costs';
import { fitToTables } from './fitToTables';
import { snapToWhole, sumOf } from './numbers';

type AnyUnit = Unit<ItemParam>;

export function giveUnit(itemId: string, param: ItemParam): void {
  mgrItems.addItemAmount(itemId, 1, '', false, param);
}

/** Tells the bag how a kind of unit is made, for rewards that name only an item and an amount. */
export function registerUnits(
  category: ITEM_CATEGORY,
  isUnit: (item: ItemData) => boolean,
  make: (itemId: string) => ItemParam | undefined,
): void {
  mgrItems.registerUnits(category, {
    isUnit,
    add: itemId => (make(itemId) ? { itemId, amount: 1 } : undefined),
  });
}

export function takeUnit({ itemId, param }: AnyUnit): void {
  mgrItems.addItemAmount(itemId, -1, '', false, param);
}

/** The bag's units of the given table rows, in the order of the rows. */
export function unitsOf<Data extends AnyUnit>(
  rows: readonly { id: string }[],
  isUnit: (item: ItemData) => item is Data,
): Data[] {
  return rows.flatMap(row => mgrItems.getItemsByItemId(row.id).filter(isUnit));
}

export function findUnit<Data extends AnyUnit>(
  itemId: string,
  uuid: number,
  isUnit: (item: ItemData) => item is Data,
): Data | null {
  const item = mgrItems.getItemByItemId(itemId, entry => entry.param?.uuid === uuid);
  return item && isUnit(item) ? item : null;
}

/** The units of a worn map, in the order of its keys. */
export function wornUnits<Data extends ItemData>(worn: Readonly<Worn<Data>>): Data[] {
  return Object.values(worn).filter(unit => unit !== undefined);
}

/** Takes over a stored worn map, without the units that are damaged or no items of that category. */
export function loadWorn<Data extends ItemData>(
  stored: Worn<Data>,
  schema: v.GenericSchema<{ itemId: string }>,
  category: ITEM_CATEGORY,
): Worn<Data> {
  const known = v.pipe(
    schema,
    v.check(({ itemId }) => db.get_from_item_db(itemId, true)?.category === category),
  );
  const units = wornUnits(dropDamaged(stored, known));
  units.forEach(fitToTables);
  mgrItems.reserveUUIds(units);
  return stored;
}

/** Moves a bag unit into a slot, and what was there back into the bag. Answers the entry now worn. */
export function wearUnit<Data extends AnyUnit>(worn: Worn<Data>, slot: string | number, unit: Data): Data {
  const previous = worn[slot];
  // A copy, since the bag may keep its entry at amount 0.
  const next = { ...unit, amount: 1 };
  worn[slot] = next;
  takeUnit(unit);
  if (previous) giveUnit(previous.itemId, previous.param);
  return next;
}

/**
 * Turns those of the units that are still in the bag into their materials. The hero's bonus raises only what they would
 * leave unstrengthened, since strengthening would pay otherwise.
 */
export function breakDownUnits<Data extends AnyUnit>(
  units: readonly Data[],
  materialsOf: (unit: Data) => readonly Price[] | undefined,
  unstrengthenedOf = materialsOf,
): void {
  const ratio = baseValue(mgrRole.getBatchData().baseData, ATTRIBUTE.BREAK_DOWN_RATIO);
  for (const unit of units) {
    if (mgrItems.getItemAmount(unit.itemId, unit.param) <= 0) continue;
    const raised = new Map(unstrengthenedOf(unit));
    for (const [itemId, amount] of materialsOf(unit) ?? []) {
      grantWithTip(itemId, amount + Math.floor(snapToWhole((raised.get(itemId) ?? 0) * ratio)));
    }
    takeUnit(unit);
  }
}

/** In the middle it would lie on the star that shows the result. */
const belowDialog = () => ({ x: ViewManager.width / 2, y: ViewManager.height / 2 + 456 });

/** Plays out a paid attempt to strengthen a part or a relic, and answers the level that it leaves. */
export function settleStrengthening(level: number, bSuccess: boolean): number {
  mgrSound.playSound(bSuccess ? 'strengthen_suc' : 'strengthen_fail');
  if (bSuccess) return level + 1;

  const coupon: Price = [ITEM_ID.EQUIPMENT_PROTECTED_ITEM, 1];
  if (canPay([coupon])) {
    pay([coupon]);
    mgrTip.showMsgTip('强化失败，保护券-1！', belowDialog());
    return level;
  }
  if (level <= 0) return level;
  mgrTip.showMsgTip('强化失败，无保护券！强化等级-1', belowDialog());
  return level - 1;
}

export function totalLevel(units: readonly Unit<{ level: number }>[]): number {
  return sumOf(units, unit => unit.param.level);
}
