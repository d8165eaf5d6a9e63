import * as v from 'valibot';
import { finite, ordinal, relicSchema, texts } from '@/contract/shapes';

// What only the save record needs. This module imports no manager, so that any of them can use it while being loaded.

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

/** A stored number that can't be 0, such as a level; the first value where it is damaged, and never above `highest`. */
export function ordinalOrFirst(value: number, highest: number): number {
  return v.is(ordinal, value) ? Math.min(value, highest) : 1;
}
