/*
 * Checks how pieces are sorted into draw calls and what a cover leaves to be filled. Strings stand
 * in for textures, since batches only compare them by identity, so no graphics card is needed. The
 * first test lists the shader kind of each call in order; the second probes single pixel centres.
 */
import { expect, test } from 'vitest';
import { Rect } from '../math/Rect';
import { Batches } from './Batches';
import { Clip } from './Clips';
import { GRAYED, Skill } from './shaderKinds';

const SCREEN = 1000 * 1000;

/** A texture by its letter, or "-" for a bare colour, over a share of the screen. */
type Piece = [texture: string, share: number, look?: 'gray' | 'clipped'];

const icons = (names: string) => [...names].map((name): Piece => [name, 0.001]);

// The number in an expected call is how many textures its shader can read, not how many are used:
// a and b alone already give "4 TINT".
test.each<[string, Piece[], string[]]>([
  ['small things share a call', [...icons('abab-c'), ['a', 0.001, 'gray']], ['4 LOOKS']],
  ['until its textures are taken', icons('abcde'), ['4 TINT', '1 TINT']],
  ['or its clips', icons('a'.repeat(16)).map(([name, share]) => [name, share, 'clipped']), ['4 CLIPS', '4 CLIPS']],
  ['a backdrop keeps the cheap shader', [['a', 1], ...icons('a-bc')], ['1 TINT', '4 TINT']],
  ['a shadow reads no texture', [...icons('ab'), ['-', 1], ...icons('a')], ['4 TINT', '0 TINT', '1 TINT']],
  [
    'a round clip is not paid for by a backdrop',
    [
      ['a', 0.001, 'clipped'],
      ['a', 1],
    ],
    ['4 CLIPS', '1 TINT'],
  ],
  ['many tiles count as one backdrop', [...icons('ab'), ...icons('c'.repeat(1000))], ['4 TINT', '1 TINT']],
])('%s', (_, pieces, calls) => {
  const batches = new Batches<string>();
  batches.setScissor(new Rect(0, 0, 1000, 1000));
  for (const [texture, share, look] of pieces) {
    // The look sits in the top byte of the overlay.
    batches.overlay = look === 'gray' ? GRAYED << 24 : 0;
    // Each clipped piece gets a Clip of its own, so sixteen of them need sixteen slots even with
    // one texture.
    batches.begin(texture === '-' ? null : texture, share * SCREEN, look === 'clipped' ? new Clip() : null);
  }
  expect(batches.all.map(({ kind }) => `${kind.textures} ${Skill[kind.skill]}`)).toEqual(calls);
});

test('nothing is filled under a solid dialog, and all beside it', () => {
  const batches = new Batches<string>();
  const scissor = new Rect(0, 0, 1000, 1000);
  batches.setScissor(scissor);
  batches.begin('page', SCREEN, null);
  batches.cover(100.4, 200, 899.6, 1000);
  batches.begin('dialog', SCREEN, null);
  batches.cover(0, 0, 300, 300);
  batches.begin('icon', 0.001 * SCREEN, null);
  const [under, dialog] = batches.all;
  const countOver = (x: number, y: number) => under.parts.filter(part => part.contains({ x, y })).length;
  // The cover is rounded inwards to whole pixels, from 100.4 to 101 and from 899.6 to 899, so the
  // half-hidden pixels at 100.5 and 899.5 are still filled. A count of 1 also shows that the parts
  // do not overlap.
  expect([50.5, 100.5, 101.5, 898.5, 899.5, 950.5].map(x => countOver(x, 600.5))).toEqual([1, 1, 0, 0, 1, 1]);
  expect([countOver(500.5, 199.5), countOver(500.5, 999.5)]).toEqual([1, 0]);
  // The second cover hides 90,000 of 1,000,000 pixels, less than a sixth, so it is ignored and the
  // dialog stays whole.
  expect(dialog.parts).toEqual([scissor]);
});
