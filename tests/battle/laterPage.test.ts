/*
 * Plays a battle for some seconds, lets another page write its own mark into the store, and checks
 * that the scene empties while the saved record keeps its value.
 */
import { expect, test } from 'vitest';
import { director } from '@/engine/director';
import { enter } from './enter';

test('a page that opens later ends a battle in the middle, without an error and without a last write', async () => {
  const { game } = await enter(5);
  const { world } = game;
  world.advance(6);
  const record = world.stored.get('vesqora');

  world.stored.set('vesqora_page', 'a later page');
  world.advance(30);

  expect(director.scene.children).toEqual([]);
  expect(world.stored.get('vesqora')).toBe(record);
  expect(game.errors).toEqual([]);
});
