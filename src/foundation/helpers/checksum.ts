import { gzipSync, strToU8, zlibSync } from 'fflate';

const GZIP_MAGIC = 0x1f;
/** A Base64 text that has lost its "=" decodes to that many bytes more. */
const MOST_STRAY_BYTES = 2;

/** The library checks no checksum, but it writes them, and at level 0 that is all it computes. */
const trailerOf = (bytes: Uint8Array) => gzipSync(bytes, { level: 0, mtime: 0 }).subarray(-8);

/** Tells one text from another. */
export const textChecksum = (text: string) => trailerOf(strToU8(text)).join('.');

/**
 * Throws unless a gzip or zlib stream ends with the checksum of what it was unpacked to.
 */
export function verifyChecksum(packed: Uint8Array, unpacked: Uint8Array): void {
  const trailer = packed[0] === GZIP_MAGIC ? trailerOf(unpacked) : zlibSync(unpacked, { level: 0 }).subarray(-4);
  for (let stray = 0; stray <= MOST_STRAY_BYTES; stray++) {
    const start = packed.length - stray - trailer.length;
    if (trailer.every((byte, index) => packed[start + index] === byte)) return;
  }
  throw new Error('The packed data is damaged: its checksum does not match.');
}
