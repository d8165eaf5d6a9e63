/**
 * Converts text and buffers to Base64 and back without keeping state between calls. Text passes
 * through `textToBytes` and `toBase64` on the way out, and through `fromBase64` and `bytesToText`
 * on the way in; the buffer methods leave out the text steps. Decoding reads a static flag through
 * `this`, so a subclass changes how long sequences are read just by overriding it.
 */
const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/=';
const PADDING = '=';
const LAST_CODE_POINT = 0x10ffff;

/**
 * What the two Base64 codecs share. They can't use the platform's routines: damaged input must still decode, and
 * the halves of a surrogate pair travel one by one.
 */
export class Base64Codec {
  protected static readonly readsFourByteSequences: boolean = false;

  static encode(text: string): string {
    return toBase64(textToBytes(text));
  }

  /** Skips whatever is outside the alphabet, and never fails. */
  static decode(base64: string): string {
    return bytesToText(fromBase64(base64), this.readsFourByteSequences);
  }

  static encodeArrayBuffer(buffer: ArrayBufferLike): string {
    return toBase64(new Uint8Array(buffer));
  }

  static decodeArrayBuffer(base64: string): ArrayBufferLike {
    return this.decodeToUnit8Array(base64).buffer;
  }

  /** One little-endian number for every `width` decoded characters. */
  static decodeToUnit32Array(base64: string, width = 1): Uint32Array {
    const text = this.decode(base64);
    // Characters at the end that don't fill a whole number are dropped: 7 characters at width 4
    // give one number.
    const numbers = new Uint32Array(Math.floor(text.length / width));
    for (let index = 0; index < numbers.length * width; index++) {
      numbers[Math.floor(index / width)] += text.charCodeAt(index) << (8 * (index % width));
    }
    return numbers;
  }

  static removePaddingChars(base64: string): string {
    return base64.endsWith(PADDING) ? base64.slice(0, -1) : base64;
  }

  static decodeToUnit8Array(base64: string, buffer?: ArrayBufferLike): Uint8Array {
    // Without its padding `AQAA/w==` has 6 characters, hence 4 bytes. The cut to this length below
    // also removes the zeros that `fromBase64` adds to an unpadded last group.
    const length = decodedLength(this.removePaddingChars(this.removePaddingChars(base64)));
    const bytes = buffer ? new Uint8Array(buffer) : new Uint8Array(length);
    // `set` throws when the source is longer than the target, so a smaller buffer from the caller
    // gets only the first bytes.
    bytes.set(fromBase64(base64).slice(0, Math.min(length, bytes.length)));
    return bytes;
  }

  /** The padding counts toward the length, so the buffer may end in zeros. */
  static decodeToArrayBuffer(base64: string): ArrayBufferLike {
    return this.decodeToUnit8Array(base64, new ArrayBuffer(decodedLength(base64))).buffer;
  }
}

function decodedLength(base64: string): number {
  return Math.floor((base64.length * 3) / 4);
}

function toBase64(bytes: ArrayLike<number>): string {
  let base64 = '';
  for (let index = 0; index < bytes.length; index += 3) {
    const left = bytes.length - index;
    // Missing bytes count as 0. The single byte 97 gives the indices 24 and 16, so `YQ`, and then
    // two padding characters.
    const bits = (bytes[index] << 16) | ((bytes[index + 1] ?? 0) << 8) | (bytes[index + 2] ?? 0);
    base64 += ALPHABET[bits >> 18] + ALPHABET[(bits >> 12) & 63];
    base64 += left > 1 ? ALPHABET[(bits >> 6) & 63] : PADDING;
    base64 += left > 2 ? ALPHABET[bits & 63] : PADDING;
  }
  return base64;
}

function fromBase64(base64: string): number[] {
  const bytes: number[] = [];
  for (const [group] of base64.replace(/[^A-Za-z0-9+/=]/g, '').matchAll(/.{1,4}/g)) {
    let bits = 0;
    // `=` has index 64, which the mask turns into 0, so padding adds no bits.
    for (const character of group.padEnd(4, 'A')) bits = (bits << 6) | (ALPHABET.indexOf(character) & 63);
    bytes.push(bits >> 16);
    if (group[2] !== PADDING) bytes.push((bits >> 8) & 255);
    if (group[3] !== PADDING) bytes.push(bits & 255);
  }
  return bytes;
}

/**
 * Goes by UTF-16 units, so each half of a surrogate pair becomes three bytes of its own, where
 * standard UTF-8 has four for the pair.
 */
function textToBytes(text: string): number[] {
  const bytes: number[] = [];
  for (let index = 0; index < text.length; index++) {
    const unit = text.charCodeAt(index);
    if (unit < 128) bytes.push(unit);
    else if (unit < 2048) bytes.push(192 | (unit >> 6), 128 | (unit & 63));
    else bytes.push(224 | (unit >> 12), 128 | ((unit >> 6) & 63), 128 | (unit & 63));
  }
  return bytes;
}

function bytesToText(bytes: readonly number[], readsFourByteSequences: boolean): string {
  let text = '';
  for (let index = 0; index < bytes.length; ) {
    const lead = bytes[index];
    const length = sequenceLength(lead, readsFourByteSequences);
    let codePoint = length === 1 ? lead : lead & (127 >> length);
    // Bytes missing at a cut end count as 0.
    for (let offset = 1; offset < length; offset++) codePoint = (codePoint << 6) | ((bytes[index + offset] ?? 0) & 63);
    // Four bytes can spell a number beyond Unicode, on which `fromCodePoint` would throw.
    if (codePoint <= LAST_CODE_POINT) text += String.fromCodePoint(codePoint);
    index += length;
  }
  return text;
}

/**
 * The result is at least 1, which keeps the loop in `bytesToText` moving. A stray byte from 128 to
 * 191 counts as the lead of three.
 */
function sequenceLength(lead: number, readsFourByteSequences: boolean): number {
  if (lead < 128) return 1;
  if (lead >= 192 && lead < 224) return 2;
  return lead >= 240 && readsFourByteSequences ? 4 : 3;
}
