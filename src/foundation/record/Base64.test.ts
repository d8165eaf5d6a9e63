/*
 * Checks that the record codec gives back generated text unchanged, that the general codec reads
 * standard UTF-8 Base64, and what exactly damaged, unpadded and binary input decodes to.
 */
import fc from 'fast-check';
import { expect, test } from 'vitest';
import { Base64 } from './Base64';
import { Base64RecordOutput } from './Base64RecordOutput';

test('any text comes back as it went in, and standard Base64 of UTF-8 is understood', () => {
  fc.assert(
    fc.property(fc.string({ unit: 'binary' }), text => {
      expect(Base64RecordOutput.decode(Base64RecordOutput.encode(text))).toBe(text);
      expect(Base64.decode(Buffer.from(text).toString('base64'))).toBe(text);
    }),
  );
});

test('only the general codec shortens line breaks', () => {
  expect([Base64.encode('a\r\nb'), Base64RecordOutput.encode('a\r\nb'), Base64.encode('中')]).toEqual([
    'YQpi',
    'YQ0KYg==',
    '5Lit',
  ]);
});

test('damaged input still decodes', () => {
  // Only a written `=` drops a byte, so the unpadded `YQ` yields `a` and two zero bytes.
  expect([Base64.decode('YW Jj\n'), Base64.decode('YQ')]).toEqual(['abc', 'a\0\0']);
});

test('bytes pass with and without their padding', () => {
  expect(Base64.encodeArrayBuffer(Uint8Array.of(1, 0, 0, 255).buffer)).toBe('AQAA/w==');
  expect([...new Uint8Array(Base64.decodeArrayBuffer('AQAA/w=='))]).toEqual([1, 0, 0, 255]);
  expect([...new Uint8Array(Base64.decodeToArrayBuffer('AQAA/w=='))]).toEqual([1, 0, 0, 255, 0, 0]);
  // The bytes 1, 2, 0, 0 add up to 1 + 2 * 256 = 513.
  expect([...Base64.decodeToUnit32Array('AQIAAA==', 4)]).toEqual([513]);
});
