/*
 * Checks where the atlas manager puts textures and when it gives their space back. Each test
 * starts with a fresh headless world and a small atlas, draws sprites through a helper, and reads
 * each frame's place as coordinates, or as "own" while it still shows its source texture.
 */
import { beforeEach, expect, test } from 'vitest';
import { director } from '@/engine/director';
import { Sprite } from '@/engine/draw/Sprite';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { Node } from '@/engine/Node';
import { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { Texture } from '@/engine/resources/Texture';
import { DynamicAtlasManager } from './DynamicAtlasManager';

let game: HeadlessWorld;
let manager: DynamicAtlasManager;

beforeEach(() => {
  game = new HeadlessWorld().start();
  manager = new DynamicAtlasManager('游戏', true);
  // Leaves room for three by three cells of 128.
  manager.textureSize = 384;
});

/** Draws a sprite that shows the part of a texture from `x` on. */
function draw(texture: Texture, x = 0) {
  const frame = new SpriteFrame('', texture, { frame: [x, 0, 10, 10], density: 1, size: [10, 10] });
  const node = new Node();
  // Being in the scene makes the node count as shown; otherwise the next insertion would release
  // its frame.
  node.parent = director.scene;
  const sprite = node.addComponent(Sprite);
  sprite.spriteFrame = frame;
  manager.watchSprites(node);
  sprite.beforeDraw?.(sprite);
  // The second call meets a frame already offered, and must change nothing.
  sprite.beforeDraw?.(sprite);
  return { node, place: () => (frame.texture === texture ? 'own' : `${frame.rect.x},${frame.rect.y}`) };
}

test('textures fill the cells row by row, and what is too large or finds no room stays as it is', () => {
  const sizes = [
    [100, 100],
    [200, 100],
    [257, 10],
    [256, 256],
    [128, 128],
    [10, 200],
    [10, 10],
  ];
  // The 257 wide texture exceeds the size limit and is passed over silently. The 10 by 200 one
  // needs two free cells in one column, finds none, and causes the single log entry.
  const places = sizes.map(([width, height]) => draw(Texture.blank(width, height)).place());
  expect(places).toEqual(['0,0', '128,0', 'own', '0,128', '256,128', 'own', '256,256']);
  expect(game.logs.map(({ text }) => text)).toEqual(['Error packToDynamicAtlas Failed!!!']);
});

test('a sheet is copied once, and leaves with the last of its frames', () => {
  const sheet = Texture.blank(128, 128);
  const [first, second] = [draw(sheet), draw(sheet, 40)];
  expect([first.place(), second.place()]).toEqual(['0,0', '40,0']);

  first.node.active = false;
  // The new drawing comes first because its insertion is what releases the hidden frame. The
  // sheet's cell stays taken for the second frame, so the new texture lands beside it.
  expect([draw(Texture.blank(9, 9)).place(), first.place(), second.place()]).toEqual(['128,0', 'own', '40,0']);
  second.node.destroy();
  expect(draw(Texture.blank(9, 9)).place()).toBe('0,0');
});

test('a manager that never releases keeps hidden frames until it is switched off', () => {
  manager.bAutoRelease = false;
  const hidden = draw(Texture.blank(9, 9));
  hidden.node.active = false;
  expect([draw(Texture.blank(9, 9)).place(), hidden.place()]).toEqual(['128,0', '0,0']);
  manager.enabled = false;
  expect(hidden.place()).toBe('own');
});
