import { gzipSync, zlibSync } from 'fflate';

const GZIP_MAGIC = 0x1f;
/** A Base64 text that has lost its "=" decodes to that many bytes more. */
const MOST_STRAY_BYTES = 2;

/**
 * Throws unless a gzip or zlib stream ends with the checksum of what it was unpacked to. The library checks none,
 * but it writes them, and at level 0 that is all it computes.
 */
export function verifyChecksum(packed: Uint8Array, unpacked: Uint8Array): void {
  const stored = { level: 0 } as const;
  const trailer =
    packed[0] === GZIP_MAGIC ? gzipSync(unpacked, stored).subarray(-8) : zlibSync(unpacked, stored).subarray(-4);
  for (let stray = 0; stray <= MOST_STRAY_BYTES; stray++) {
    const start = packed.length - stray - trailer.length;
    if (trailer.every((byte, index) => packed[start + index] === byte)) return;
  }
  throw new Error('The packed data is damaged: its checksum does not match.');
}
