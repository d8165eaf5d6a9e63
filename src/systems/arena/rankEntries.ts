import * as v from 'valibot';
import { isGuard } from '@/contract/rankings';
import { finite } from '@/contract/shapes';
import { readSnapshot } from '@/contract/snapshot';
import { Base64 } from '@/foundation/record/Base64';
import type { RankUserItem } from '@/systems/data/RankUserItem';
import { wholeNumber } from '@/systems/rules/numbers';

// Ranking entries come from other players' devices, so nothing about them is taken on trust.

const MAX_TEXT_LENGTH = 256;
const SHOWN_NAME_LENGTH = 7;
const SHOWN_UID_LENGTH = 8;
/** Line breaks would carry a name into the rows of others. */
const CONTROL_CHARACTERS = /\p{Cc}/gu;

const text = v.pipe(v.union([v.string(), finite]), v.transform(String), v.maxLength(MAX_TEXT_LENGTH));
const numericText = v.fallback(v.pipe(text, v.transform(Number), finite, v.transform(String)), '0');

const entrySchema = v.object({
  uid: v.pipe(text, v.nonEmpty()),
  base64Name: v.fallback(text, ''),
  score: numericText,
  rank: numericText,
  batchUserData: v.optional(v.unknown()),
});

/** An entry as the host sent it, made safe to use; nothing when it doesn't even say whose it is. */
export function readRankEntry(sent: unknown): RankUserItem | undefined {
  const { success, output } = v.safeParse(entrySchema, sent);
  // Some hosts send a blank entry for a player who has none.
  if (!success || !(Number(output.rank) > 0 || Number(output.score) > 0)) return undefined;
  return { ...output, ...readSnapshot(output.uid, output.batchUserData) };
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
  const name = decodeName(base64Name).replace(CONTROL_CHARACTERS, '');
  if (name) return name.slice(0, SHOWN_NAME_LENGTH).replace(/[\ud800-\udbff]$/, '');
  return !uid || isGuard({ uid }) ? '竞技场守卫' : `玩家${uid.slice(0, SHOWN_UID_LENGTH)}`;
}

/** The decoder never fails, so a name counts only when it encodes back, by our encoder or as standard UTF-8. */
function decodeName(base64Name: string): string {
  const name = Base64.decode(base64Name);
  const encodings = [Base64.encode(name), Base64.encodeArrayBuffer(new TextEncoder().encode(name).buffer)];
  return encodings.includes(base64Name) ? name : '';
}
