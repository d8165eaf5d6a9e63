import * as v from 'valibot';
import { Base64 } from '@/foundation/record/Base64';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import {
  count,
  equipmentSchema,
  finite,
  gemstoneSchema,
  ordinal,
  petSchema,
  relicSchema,
  texts,
  treasureSchema,
} from '@/systems/data/schemas';
import { wholeNumber } from '@/systems/rules/numbers';
import { blankSnapshot, isGuard } from './guards';

// Ranking entries come from other players' devices, so nothing about them is taken on trust.

/** Far above the points of the highest level, and far enough below infinity for all that is multiplied onto them. */
const MAX_POINTS = 1e60;
const MAX_LIST_LENGTH = 1000;
const MAX_TEXT_LENGTH = 256;
const SHOWN_NAME_LENGTH = 7;
const SHOWN_UID_LENGTH = 8;

const mapOf = <Value extends v.GenericSchema>(value: Value) => v.nullish(v.record(v.string(), value), () => ({}));
const ids = v.nullish(v.pipe(texts, v.maxLength(MAX_LIST_LENGTH)), () => []);

const snapshotSchema = v.object({
  level: ordinal,
  roleData: v.nullish(v.object({ attributes: mapOf(v.pipe(finite, v.minValue(0), v.maxValue(MAX_POINTS))) }), {}),
  wearedEquipments: mapOf(equipmentSchema),
  equipmentSlotLevels: mapOf(count),
  wearedTreasures: mapOf(treasureSchema),
  wearedRelics: mapOf(relicSchema),
  power: v.pipe(finite, v.minValue(0)),
  clothingIds: ids,
  haveFashionIds: ids,
  wearedGemstones: mapOf(gemstoneSchema),
  wingId: v.nullish(v.string(), ''),
  wingLevel: v.nullish(count, 0),
  petData: v.nullish(petSchema, null),
});

const text = v.pipe(v.union([v.string(), finite]), v.transform(String), v.maxLength(MAX_TEXT_LENGTH));
const numericText = v.fallback(v.pipe(text, v.transform(Number), finite, v.transform(String)), '0');

const entrySchema = v.object({
  uid: v.fallback(v.nullable(text), null),
  base64Name: v.fallback(text, ''),
  score: numericText,
  rank: numericText,
  batchUserData: v.optional(v.unknown()),
});

/** An entry as the host sent it, made safe to use; nothing when it isn't even a record. */
export function readRankEntry(sent: unknown): RankUserItem | undefined {
  const entry = v.safeParse(entrySchema, sent);
  if (!entry.success) return undefined;
  const snapshot = v.safeParse(snapshotSchema, entry.output.batchUserData, { abortEarly: true });
  if (snapshot.success) return { ...entry.output, batchUserData: snapshot.output };
  const damagedField = String(snapshot.issues[0].path?.[0].key ?? 'batchUserData');
  return { ...entry.output, batchUserData: blankSnapshot(1), damagedField };
}

/** The entries of a list answer by their ranks. Hosts send them as a map by rank, or as a list. */
export function readRankEntries(sent: unknown): Record<string, RankUserItem> {
  const entries: Record<string, RankUserItem> = {};
  for (const [key, value] of typeof sent === 'object' && sent ? Object.entries(sent) : []) {
    const entry = readRankEntry(value);
    if (entry) entries[wholeNumber(Array.isArray(sent) ? entry.rank : key)] = entry;
  }
  return entries;
}

export function displayName({ base64Name, uid }: Pick<RankUserItem, 'base64Name' | 'uid'>): string {
  const name = decodeName(base64Name);
  if (name) return name.slice(0, SHOWN_NAME_LENGTH).replace(/[\ud800-\udbff]$/, '');
  return !uid || isGuard({ uid }) ? '竞技场守卫' : `玩家${uid.slice(0, SHOWN_UID_LENGTH)}`;
}

/** The decoder never fails, so a name counts only when it encodes back, by our encoder or as standard UTF-8. */
function decodeName(base64Name: string): string {
  const name = Base64.decode(base64Name);
  const encodings = [Base64.encode(name), Base64.encodeArrayBuffer(new TextEncoder().encode(name).buffer)];
  return encodings.includes(base64Name) ? name : '';
}
