import * as v from 'valibot';

// The shapes of what is both stored in the save record and sent with a ranking entry.

export const finite = v.pipe(v.number(), v.finite());
export const count = v.pipe(v.number(), v.safeInteger(), v.minValue(0));
export const ordinal = v.pipe(count, v.minValue(1));
/** A hero's points of one attribute: far more than all levels give, and so few that no product of them overflows. */
export const pointsSchema = v.pipe(v.number(), v.minValue(0), v.maxValue(1e60));
export const texts = v.array(v.string());

function unit<const Param extends v.ObjectEntries>(param: Param) {
  return v.object({ itemId: v.string(), amount: v.optional(finite, 1), param: v.object(param) });
}

export const equipmentSchema = unit({ uuid: count, level: ordinal });
export const gemstoneSchema = unit({ uuid: count });
export const treasureSchema = unit({ level: ordinal });
export const relicSchema = unit({ uuid: count, level: count, attrNum: count, charactId: v.nullable(v.string()) });
export const petSchema = unit({ uuid: count, level: ordinal, starlv: ordinal, skillIds: texts });
