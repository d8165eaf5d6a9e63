import { Base64Codec } from './Base64Codec';

/** The codec of exported save records. It leaves line breaks alone, since its characters stand for bytes. */
export class Base64RecordOutput extends Base64Codec {
  static nativeBase64(): boolean {
    return false;
  }
}
