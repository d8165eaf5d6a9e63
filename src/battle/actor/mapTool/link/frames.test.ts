/*
 * Checks the frame format that `toFrame` writes and `FrameReader` takes apart, once by example and
 * once with random messages.
 */
import fc from 'fast-check';
import { expect, test } from 'vitest';
import { FrameReader, toFrame } from './frames';

test('the header counts code units', () => {
  // The body is 14 code units long; in UTF-8 it would be 18 bytes.
  expect(toFrame({ route: '地图' })).toBe('{"dataLength":14}{"route":"地图"}');
});

test('frames come out whole, however the text is cut', () => {
  const messages = fc.array(
    fc.record({ route: fc.string({ unit: 'grapheme' }), data: fc.json() }, { noNullPrototype: true }),
  );
  const property = fc.property(messages, fc.integer({ min: 1, max: 200 }), (sent, size) => {
    const text = sent.map(toFrame).join('');
    const reader = new FrameReader();
    const bodies: string[] = [];
    // Small sizes cut within headers and bodies alike.
    for (let at = 0; at < text.length; at += size) bodies.push(...reader.read(text.slice(at, at + size)));
    expect(bodies.map(body => JSON.parse(body))).toEqual(sent);
  });
  fc.assert(property);
});
