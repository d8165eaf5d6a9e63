/*
 * Puts a button's lower rim at 1260 on a screen 1280 high, so a hand from below would leave it and
 * the upper rim at 1150 wins.
 */
import { expect, test } from 'vitest';
import { Rect } from '@/engine/math/Rect';
import { handParts, placeHand } from './guideGeometry';

test('the hand comes in beside a text that stands over a wide button at the lower edge', () => {
  const screen = { width: 720, height: 1280 };
  const text = new Rect(220, 1090, 280, 30);
  const hand = placeHand(new Rect(136, 1150, 448, 110), screen, [{ box: text, weight: 3 }]);
  expect(hand.y).toBe(1150);
  expect(handParts(hand).some(part => part.intersects(text))).toBe(false);
});
