/*
 * Checks small drawing helpers by stepping a world frame by frame and noting what is shown or
 * where nodes stand. The animation player puts its pictures into a sprite, so its pace can be read
 * as a string of picture names. The sideways background is driven directly with camera positions
 * and needs no frames. The preview mark and the test mover are added to the root and left to run
 * by themselves.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { EDITOR_SPINE_PREVIEW } from '@/battle/actor/render/EDITOR_SPINE_PREVIEW';
import { FrameAnimationPlayer } from '@/battle/actor/render/FrameAnimationPlayer';
import { MapController } from '@/battle/actor/render/MapController';
import { TestMove } from '@/battle/actor/render/TestMove';
import { Sprite } from '@/engine/draw/Sprite';
import { Node } from '@/engine/Node';
import { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { Texture } from '@/engine/resources/Texture';
import { placeOf, Yard } from './Yard';

let yard: Yard;
beforeEach(() => {
  yard = new Yard();
});

describe('a frame animation', () => {
  let player: FrameAnimationPlayer;
  const onEnd = vi.fn();

  beforeEach(() => {
    player = yard.root.addComponent(FrameAnimationPlayer);
    // The frames lie in one row and `frameCounts` cuts it up in order: 'idle' gets a and b, 'hit'
    // gets X, Y and Z. At 60 steps a second, speeds of 30 and 10 hold a picture for 2 and 6 steps.
    player.frames = [...'abXYZ'].map(name => SpriteFrame.ofTexture(Texture.blank(1, 1), name));
    player.animations = ['idle', 'hit'];
    player.frameCounts = [2, 3];
    player.playBackSpeeds = [30, 10];
    player.setPlayEndCallback(onEnd.mockClear());
  });

  /** The picture of each of the next frames. */
  const watch = (frames: number) =>
    Array.from({ length: frames }, () => {
      yard.world.step();
      return player.getComponent(Sprite)?.spriteFrame?.path;
    }).join('');

  test('loops the first one by itself, and reports each round', () => {
    expect([watch(8), onEnd.mock.calls.length]).toEqual(['aabbaabb', 2]);
    player.setAnimation('unknown', false);
    player.setAnimation('idle', true);
    // Twice the pace leaves one step for each picture of 'idle', hence 'aba'.
    player.timeScale = 2;
    expect(watch(3)).toBe('aba');
  });

  test('that does not loop keeps its own pace, rests on its last picture and reports once', () => {
    player.setAnimation('hit', false);
    // X and Y take 6 steps each, and Z stands for the remaining 10 of the 22. Resting there must
    // not report the end again.
    expect([watch(22), onEnd.mock.calls.length]).toEqual(['XXXXXXYYYYYYZZZZZZZZZZ', 1]);
    expect(player.isLastFrame()).toBe(true);
    // The finished animation is asked for once more by its index, with the last argument making it
    // start over.
    player.setAnimationIndex(1, false, true);
    expect([watch(1), player.isFirstFrame()]).toEqual(['X', true]);
  });
});

test('the layers of a sideways background pass at their own speeds, on copies that are used again', () => {
  const background = yard.root.addComponent(MapController);
  background.layerRoots = [new Node('far'), new Node('near')];
  background.layerPrefabs = [new Node('hills'), new Node('grass')];
  background.layerRunScale = [0.25, 1];
  const copies = new Set<Node>();
  const layersAt = (cameraX: number, scale = 1) => {
    background.updateWithCameraX(cameraX, scale);
    return background.layerRoots.map(({ x, children }) => {
      for (const copy of children) copies.add(copy);
      // The order of the children changes as copies are moved, so the places are sorted before
      // they are compared.
      return `${x}: ${children.map(copy => copy.x).sort((a, b) => a - b)}`;
    });
  };
  expect(layersAt(0)).toEqual(['0: 0,960', '0: 0,960']);
  // A layer moves along with the camera by the share it does not run: 2000 × (1 - 0.25) = 1500.
  // The camera then stands at 500 within the far layer and 2000 within the near one, so the
  // copies, 960 apart, start at 0 and at 1920. A scale of 2 doubles these inner distances, not the
  // layer's own place.
  expect(layersAt(2000)).toEqual(['1500: 0,960', '0: 1920,2880']);
  expect(layersAt(2000, 2)).toEqual(['1500: 960,1920', '0: 3840,4800']);
  // Left of zero the index has to be rounded down and not towards zero, or a gap would open at the
  // left edge.
  expect(layersAt(-40)).toEqual(['-30: -960,0', '0: -960,0']);
  expect([...copies].map(copy => copy.name)).toEqual(['hills', 'hills', 'grass', 'grass']);
});

test("an editor's preview mark removes itself, and the test mover goes to and fro for good", () => {
  const { root, world } = yard;
  root.addComponent(EDITOR_SPINE_PREVIEW);
  root.addComponent(TestMove);
  const places = [5, 10, 5].map(seconds => {
    world.advance(seconds);
    return placeOf(root).map(Math.round);
  });
  expect(places.join(' ')).toBe('50,50 -50,-50 50,50');
  expect([root.getComponent(EDITOR_SPINE_PREVIEW), world.globals.testNode]).toEqual([null, root]);
});
