import * as v from 'valibot';
import { isGuard } from './rankings';
import {
  count,
  equipmentSchema,
  finite,
  gemstoneSchema,
  ordinal,
  petSchema,
  pointsSchema,
  relicSchema,
  texts,
  treasureSchema,
} from './shapes';

const GUARD_LEVEL = 10;

const mapOf = <Value extends v.GenericSchema>(value: Value) => v.nullish(v.record(v.string(), value), () => ({}));
const slotsOf = <Value extends v.GenericSchema>(value: Value) => mapOf(v.optional(value));
const ids = v.nullish(texts, () => []);

const snapshotSchema = v.object({
  level: ordinal,
  roleData: v.nullish(v.object({ attributes: mapOf(pointsSchema) }), {}),
  wearedEquipments: slotsOf(equipmentSchema),
  equipmentSlotLevels: slotsOf(count),
  wearedTreasures: slotsOf(treasureSchema),
  wearedRelics: slotsOf(relicSchema),
  power: v.pipe(finite, v.minValue(0)),
  clothingIds: ids,
  haveFashionIds: ids,
  wearedGemstones: slotsOf(gemstoneSchema),
  wingId: v.nullish(v.string(), ''),
  wingLevel: v.nullish(count, 0),
  petData: v.nullish(petSchema, null),
});

/** A player's growth, as a ranking entry carries it. */
export type Snapshot = v.InferOutput<typeof snapshotSchema>;

export interface ReadSnapshot {
  batchUserData: Snapshot;
  /** Set where the snapshot arrived malformed and a blank one stands in: the first field that was wrong. */
  damagedField?: string;
}

/** A hero who owns nothing. */
export const blankSnapshot = (level: number) => v.parse(snapshotSchema, { level, power: 0, wingLevel: 1 });

export const guardSnapshot = () => blankSnapshot(GUARD_LEVEL);

/** The known fields of the snapshot that came with an entry. A guard is the same whatever came with him. */
export function readSnapshot(uid: string, sent: unknown): ReadSnapshot {
  if (isGuard({ uid })) return { batchUserData: guardSnapshot() };
  const { success, output, issues } = v.safeParse(snapshotSchema, sent, { abortEarly: true });
  if (success) return { batchUserData: output };
  return { batchUserData: blankSnapshot(1), damagedField: String(issues[0].path?.[0].key ?? 'batchUserData') };
}
