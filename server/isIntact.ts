import { gunzipSync } from 'node:zlib';
import type { Bytes } from './command';

const DAMAGE: unknown[] = ['Z_DATA_ERROR', 'Z_BUF_ERROR'];

/** Holds a gzip stream against the checksum in it. At once, so that it counts as its caller's turn. */
export function isIntact(packed: Bytes): boolean {
  try {
    gunzipSync(packed);
    return true;
  } catch (error) {
    // Any other fault, as of a full memory, says nothing about the stream.
    if (error instanceof Error && 'code' in error && DAMAGE.includes(error.code)) return false;
    throw error;
  }
}
