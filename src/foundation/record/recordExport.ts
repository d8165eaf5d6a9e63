import { Gunzip, gzipSync, strFromU8, strToU8 } from 'fflate';
import { verifyChecksum } from '@/foundation/helpers/checksum';
import { Base64RecordOutput } from './Base64RecordOutput';

/** More than a browser's storage would keep. */
const MAX_RECORD_BYTES = 8 * 1024 * 1024;
/** A stream can swell a thousandfold, so it is unpacked in sips. */
const SIP_BYTES = 1024;

/** Each gzip byte passes as one character, so bytes from 128 up take two in the Base64. Exported texts rely on it. */
export function packRecordText(json: string): string {
  const compressed = gzipSync(strToU8(json), { level: 6, mtime: 0 });
  return Base64RecordOutput.encode(strFromU8(compressed, true));
}

/** Throws when the text holds no gzip stream, or one that is damaged or too large for a record. */
export function unpackRecordText(exported: string): string {
  const compressed = strToU8(Base64RecordOutput.decode(exported), true);
  const room = new Uint8Array(MAX_RECORD_BYTES);
  let size = 0;
  const unpacker = new Gunzip(bytes => {
    if (size + bytes.length > room.length) throw new Error('The text unpacks to more than a save record can hold.');
    room.set(bytes, size);
    size += bytes.length;
  });
  for (let start = 0; start < compressed.length; start += SIP_BYTES) {
    unpacker.push(compressed.subarray(start, start + SIP_BYTES));
  }
  unpacker.push(new Uint8Array(), true);
  const unpacked = room.subarray(0, size);
  verifyChecksum(compressed, unpacked);
  return strFromU8(unpacked);
}
