import { finished } from 'node:stream/promises';
import { createGunzip } from 'node:zlib';
import type { Bytes } from './command';

/** Many small pieces would keep the event loop busy. */
const PIECE_BYTES = 128 * 1024;
const DAMAGE: unknown[] = ['Z_DATA_ERROR', 'Z_BUF_ERROR'];

let lastCheck: Promise<unknown> = Promise.resolve();

/** Holds a gzip stream against the checksum in it, one stream after another: all at once would hold up everybody. */
export function isIntact(packed: Bytes): Promise<boolean> {
  const check = lastCheck.then(() => unpacks(packed));
  lastCheck = check.catch(() => {});
  return check;
}

async function unpacks(packed: Bytes): Promise<boolean> {
  try {
    await finished(createGunzip({ chunkSize: PIECE_BYTES }).resume().end(packed));
    return true;
  } catch (error) {
    // Any other fault, as of a full memory, says nothing about the stream.
    if (error instanceof Error && 'code' in error && DAMAGE.includes(error.code)) return false;
    throw error;
  }
}
