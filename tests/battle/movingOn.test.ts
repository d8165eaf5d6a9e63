/*
 * Moves one game from land to land and asks the resource cache which forest assets it still holds.
 * Entering a battle in another land should free the old one, pooled nodes included, while an arena
 * fight between two road stages should not. On return the scenery must be drawn with freshly
 * cached frames.
 */
import { expect, test } from 'vitest';
import { ActorPrefabPool } from '@/battle/actor/pools/ActorPrefabPool';
import { director } from '@/engine/director';
import { Sprite } from '@/engine/draw/Sprite';
import type { Node } from '@/engine/Node';
import { Asset } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { mgrGameStage } from '@/systems/mgrGameStage';
import type { BattleMode } from '../../tools/battle/openBattle';
import { enter, enterIn } from './enter';

const MONSTER = 'game/monster/monster-bamboo';
const FOREST = ['art/props-forest/pine', 'skeletons/parts/monster-bamboo/body', MONSTER];

test('a land is released when the road leaves it, but not for a trip aside, and is whole again on return', async () => {
  const { game } = await enter(3);
  const visit = async (stage: number, mode: BattleMode = 'main') => {
    mgrGameStage._debugSetCurStage(stage);
    await enterIn(game, stage, mode);
    game.step(1);
    return FOREST.map(path => resources.get(path, Asset) !== null);
  };
  const pooled: (Node | null)[] = [];
  // The pool answers through a callback, so a step is needed before the node can be expected in
  // the list.
  ActorPrefabPool.ins.get(MONSTER, node => pooled.push(node));
  game.step(1);
  const forestBytes = resources.pictureBytes;

  expect(await visit(3, 'arena')).toEqual([true, true, true]);
  // The node goes back to the pool, so that the next land finds an idle copy there to destroy.
  if (pooled[0]) ActorPrefabPool.ins.put(pooled[0]);
  expect(await visit(8)).toEqual([false, false, false]);
  expect(pooled[0]?.isValid).toBe(false);

  for (const stage of [13, 18, 23]) await visit(stage);
  expect(await visit(3)).toEqual([true, true, true]);
  // Four other lands have been visited since, and what any of them left behind would add to the
  // bytes.
  expect(resources.pictureBytes / forestBytes).toBeLessThan(1.1);
  const shown = director.scene.getComponentsInChildren(Sprite).flatMap(sprite => sprite.spriteFrame ?? []);
  const props = shown.filter(({ path }) => path.startsWith('art/props-'));
  expect(props.length).toBeGreaterThan(0);
  // A frame with the right path may still be a leftover of the released copy, so the objects
  // themselves are compared.
  expect(props.filter(frame => frame !== resources.get(frame.path, SpriteFrame))).toEqual([]);
  expect(game.errors).toEqual([]);
});
