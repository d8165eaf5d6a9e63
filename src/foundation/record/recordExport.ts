import { gunzipSync, gzipSync, strFromU8, strToU8 } from 'fflate';
import { Base64RecordOutput } from './Base64RecordOutput';

/** Each gzip byte passes as one character, so bytes from 128 up take two in the Base64. Exported texts rely on it. */
export function packRecordText(json: string): string {
  const compressed = gzipSync(strToU8(json), { level: 6, mtime: 0 });
  return Base64RecordOutput.encode(strFromU8(compressed, true));
}

/** Throws when the text holds no gzip stream. */
export function unpackRecordText(exported: string): string {
  const compressed = strToU8(Base64RecordOutput.decode(exported), true);
  return strFromU8(gunzipSync(compressed));
}
