import * as v from 'valibot';

// The shapes of what is stored or sent. This module stays free of the game's imports, so that any manager can
// build its own schemas from these while it is being loaded.

export const finite = v.pipe(v.number(), v.finite());
export const count = v.pipe(v.number(), v.safeInteger(), v.minValue(0));
export const ordinal = v.pipe(count, v.minValue(1));
export const texts = v.array(v.string());

function unit<const Param extends v.ObjectEntries>(param: Param) {
  return v.object({ itemId: v.string(), amount: v.optional(finite, 1), param: v.object(param) });
}

export const equipmentSchema = unit({ uuid: count, level: ordinal });
export const gemstoneSchema = unit({ uuid: count });
export const treasureSchema = unit({ level: ordinal });
export const relicSchema = unit({ uuid: count, level: count, attrNum: count, charactId: v.nullable(v.string()) });
export const petSchema = unit({ uuid: count, level: ordinal, starlv: ordinal, skillIds: texts });

export const itemSchema = v.object({
  itemId: v.string(),
  amount: finite,
  param: v.nullish(v.partial(v.object({ ...relicSchema.entries.param.entries, starlv: ordinal, skillIds: texts }))),
});

/** Removes the damaged values of a stored map, so that one of them doesn't cost the rest. */
export function dropDamaged<Values extends object>(map: Values, schema: v.GenericSchema): Values {
  for (const [key, value] of Object.entries(map)) {
    if (!v.is(schema, value)) Reflect.deleteProperty(map, key);
  }
  return map;
}

/** A stored number that can't be 0, such as a level; the first value where it is damaged. */
export function ordinalOrFirst(value: number): number {
  return v.is(ordinal, value) ? value : 1;
}
