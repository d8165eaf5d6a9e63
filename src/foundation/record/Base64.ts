import { Base64Codec } from './Base64Codec';

/** Base64 of UTF-8 text, for host callbacks and players' names. */
export class Base64 extends Base64Codec {
  protected static override readonly readsFourByteSequences = true;

  static override encode(text: string): string {
    return super.encode(text.replaceAll('\r\n', '\n'));
  }

  /** Only the first `+` and the first `/` are replaced, which is what the other side undoes. */
  static encodeForUrl(text: string): string | null {
    return text ? Base64.encode(text).replace('+', '-').replace('/', '*') : null;
  }

  static decodeForUrl(text: string): string | null {
    return text ? Base64.decode(text.replace('-', '+').replace('*', '/')) : null;
  }
}
