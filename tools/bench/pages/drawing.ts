// Runs in the page, in place of the game.
import { Container, Sprite as PixiSprite, Rectangle, Texture, WebGLRenderer } from 'pixi.js';
import { startInBrowser } from '@/engine/browser/startInBrowser';
import { director } from '@/engine/director';
import { Sprite } from '@/engine/draw/Sprite';
import { Layers } from '@/engine/Layers';
import { Node } from '@/engine/Node';
import { uploadedTexture } from '@/engine/render/uploads';
import type { Asset, AssetKind } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { SkeletonData } from '@/engine/skeleton/SkeletonData';
import { engineFrame, race } from './race';

export { playFrames } from './race';

/** Small, because the browser of the benchmark fills pixels in software and we measure what comes before. */
const SCALE = 0.05;

/**
 * Preloading only starts the load, so the page has to settle before the asset is looked up. A path
 * that gives no asset of this kind throws here, rather than leaving a scene that draws nothing and
 * seems fast.
 */
async function load<Kind extends Asset>(path: string, kind: AssetKind<Kind>): Promise<Kind> {
  resources.preload(path);
  await globalThis.vesqoraTest?.settle();
  const asset = resources.get(path, kind);
  if (!asset) throw new Error(`${path} did not load`);
  return asset;
}

function addNode(index: number): Node {
  const node = Object.assign(new Node(), { layer: Layers.UI_2D });
  // The scene's first child serves as the parent of all these nodes. If the scene is still empty,
  // the first call creates it, and later calls find it there.
  node.parent =
    director.scene.children[0] ?? Object.assign(new Node(), { layer: Layers.UI_2D, parent: director.scene });
  node.setScale(SCALE);
  move(node, index, 0);
  return node;
}

/**
 * Spreads the things out and moves them by 1 across and 2 along with each frame, wrapping around
 * within x 40 to 679 and y 40 to 1239. Thing 1 starts at 77, 93 and is at 87, 113 in frame 10. It
 * depends on nothing but index and frame, so nodes and bare sprites get the same positions.
 */
function move(thing: { x: number; y: number }, index: number, frame: number): void {
  thing.x = 40 + ((index * 37 + frame) % 640);
  thing.y = 40 + ((index * 53 + frame * 2) % 1200);
}

/** Through our nodes, and in bare PixiJS. */
export async function movingSprites(count: number): Promise<number[]> {
  const spriteFrame = await load('art/common/star', SpriteFrame);
  const nodes = Array.from({ length: count }, (_, index) => addNode(index));
  for (const node of nodes) node.addComponent(Sprite).spriteFrame = spriteFrame;

  const renderer = new WebGLRenderer();
  await renderer.init({ width: innerWidth, height: innerHeight, skipExtensionImports: true });
  const { x, y, width, height } = spriteFrame.rect;
  // The bare sprites draw from the source of our own texture, cut to the same rectangle, so both
  // sides show the same picture.
  const source = uploadedTexture(spriteFrame.texture);
  const texture = new Texture({ source, frame: new Rectangle(x, y, width, height) });
  const stage = new Container();
  const sprites = nodes.map(() => stage.addChild(new PixiSprite({ texture, scale: SCALE })));

  // Both contenders set their positions inside the timed frame, so the cost of moving a node
  // counts as well as that of drawing it.
  const ours = (frame: number) => {
    for (let index = 0; index < count; index++) move(nodes[index], index, frame);
    engineFrame();
  };
  const bare = (frame: number) => {
    for (let index = 0; index < count; index++) move(sprites[index], index, frame);
    renderer.render(stage);
  };
  // Our layer comes first: the engine benchmark takes the two times as ours and bare, in this
  // order.
  return race([
    { canvas: document.querySelector('canvas'), frame: ours },
    { canvas: renderer.canvas, frame: bare },
  ]);
}

export async function addFigures(count: number): Promise<void> {
  const names = ['hero', 'monster-toad', 'monster-yak', 'monster-corpse', 'boss-lion'];
  for (let index = 0; index < count; index++) {
    const skeleton = addNode(index).addComponent(Skeleton);
    // Five skeletons and three animations have no common factor, so all 15 pairings occur before
    // one repeats. The data has to be set before an animation of it can start.
    skeleton.skeletonData = await load(`skeletons/${names[index % names.length]}`, SkeletonData);
    skeleton.setAnimation(['move', 'atk', 'idle'][index % 3], true);
  }
}

// The callback is empty because the engine is to run without the game. The functions above fill
// the scene when they are called.
void startInBrowser(() => {});
