/*
 * Parses patch descriptions, verifies their signatures and builds the addresses of lists and
 * archives. readPatchInfo checks only the shape and isSignedBy only the signature, so whoever
 * takes a downloaded list has to call both.
 */
import { hashes, verify } from '@noble/ed25519';
import { sha512 } from '@noble/hashes/sha2.js';
import { hexToBytes } from '@noble/hashes/utils.js';
import { strFromU8, strToU8 } from 'fflate';
import * as v from 'valibot';
import { isMap, parseJson } from '@/foundation/helpers/data';

/**
 * The number 12 passes, but the text "12" makes the whole description invalid.
 */
const Level = v.pipe(v.number(), v.safeInteger(), v.minValue(0));

/**
 * P_ID is more lenient than pid: "12" becomes 12, and what can't be read becomes 0. A patch
 * without sha256 still parses, but can't match any digest when it is applied.
 */
const Description = v.looseObject({
  PATCH_LIST: v.array(v.looseObject({ pid: Level, size: v.optional(v.number(), 0), sha256: v.optional(v.string()) })),
  P_ID: v.pipe(
    v.unknown(),
    v.transform(level => Number.parseInt(`${level}`, 10) || 0),
  ),
  HOST: v.string(),
  HOST_CDN: v.optional(v.string(), ''),
  PATCH_PATH: v.string(),
  APP: v.string(),
  CHANNEL: v.string(),
});

/** Describes the patches of a channel. One is packaged with the game, and the patch service has the newest. */
export type PatchInfo = v.InferOutput<typeof Description>;
export type Patch = PatchInfo['PATCH_LIST'][number];

export const PACKAGED_DESCRIPTION = 'src/patch_info.json';

export function readPatchInfo(bytes: Uint8Array | null): PatchInfo | undefined {
  const result = v.safeParse(Description, bytes && parseJson(strFromU8(bytes)));
  return result.success ? result.output : undefined;
}

/** What a list's `SIGNATURE` signs: the compact JSON of all its other fields. */
export const signedBytes = ({ SIGNATURE: _signature, ...fields }: Record<string, unknown>) =>
  strToU8(JSON.stringify(fields));

export function isSignedBy(publicKey: string, list: Uint8Array): boolean {
  // Parses the raw bytes again, because the output of readPatchInfo has defaults and a converted
  // P_ID, which would change the signed JSON.
  const fields = parseJson(strFromU8(list));
  if (!isMap(fields) || typeof fields.SIGNATURE !== 'string') return false;
  // The synchronous verify of this library needs a SHA-512 set beforehand.
  hashes.sha512 = sha512;
  // Malformed hex throws, and counts as not signed.
  try {
    return verify(hexToBytes(fields.SIGNATURE), signedBytes(fields), hexToBytes(publicKey));
  } catch {
    return false;
  }
}

function channelFolder(host: string, { PATCH_PATH, APP, CHANNEL }: PatchInfo): string {
  return `${host.startsWith('http') ? '' : 'http://'}${host}/${PATCH_PATH}/${APP}/${CHANNEL}/`;
}

export const listAddress = (info: PatchInfo, fileName: string) => channelFolder(info.HOST, info) + fileName;
export const archiveFolder = (info: PatchInfo) => channelFolder(info.HOST_CDN || info.HOST, info);
