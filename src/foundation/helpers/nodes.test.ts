/*
 * Tests the helpers that work on scene nodes, sprites and skeletons, against a headless world that
 * reads built files. Each test gets a newly started world. Tweens move on when the test calls
 * `world.advance`, while loads are awaited with `world.settle` before anything is checked.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { director } from '@/engine/director';
import { Sprite } from '@/engine/draw/Sprite';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { Layers } from '@/engine/Layers';
import { Color } from '@/engine/math/Color';
import { Node } from '@/engine/Node';
import { Texture } from '@/engine/resources/Texture';
import { screen } from '@/engine/screen';
import { Figure } from '@/engine/skeleton/Figure';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { CTools } from '@/foundation/CTools';
import { Tools } from '@/foundation/Tools';

let world: HeadlessWorld;
beforeEach(() => {
  world = new HeadlessWorld({ readFile: readBuiltFile }).start();
});

function tree(name: string, ...children: Node[]): Node {
  const node = new Node(name);
  for (const child of children) node.addChild(child);
  return node;
}

describe('nodes', () => {
  test('a walk leaves out its start and what is destroyed on the way', () => {
    const root = tree('root', tree('arm', tree('hand', tree('arm'))), tree('leg', tree('foot')));
    const walk = (childrenFirst: boolean, onVisit?: () => void) => {
      const names: string[] = [];
      // `push` returns a length of at least 1, so `onVisit` runs on each visit when it is given.
      Tools.recursionChildren(root, ({ name }) => names.push(name) && onVisit?.(), childrenFirst);
      return names.join(' ');
    };
    // The first three names read the same both ways, because an arm holds a hand that holds an
    // arm. Only `leg foot` against `foot leg` tells the two orders apart.
    expect([walk(false), walk(true)]).toEqual(['arm hand arm leg foot', 'arm hand arm foot leg']);
    expect(Tools.findChildrenByName(root, 'arm').map(Tools._debug_calcNodePathByName)).toEqual([
      'root/arm',
      'root/arm/hand/arm',
    ]);
    expect(['leg/foot', 'leg/hand'].map(path => CTools.findChild(root, path)?.name)).toEqual(['foot', undefined]);
    // The leg is destroyed during the first visit, so neither it nor its foot turns up later.
    expect(walk(false, () => root.getChildByName('leg')?.destroy())).toBe('arm hand arm');
  });

  test('scale, opacity and bounds count every ancestor, and a layer reaches every descendant', () => {
    const hand = tree('hand', tree('sword'));
    const root = tree('root', hand);
    Object.assign(root, { scaleX: 2, opacity: 51, x: 100 });
    Object.assign(hand, { scaleX: -3, opacity: 127.5, width: 10, height: 20, anchorX: 0 });
    hand.children[0].setContentSize(900, 900);
    Tools.setNodeLayer(root, Layers.UI_2D);
    // The scales multiply to 2 · -3 = -6. Opacity is a share of 255: 51 is a fifth, and a fifth of
    // 127.5 is 25.5.
    expect([Tools.calcRecursiveScale(hand), Tools.calcRecursiveOpacity(hand)]).toEqual([-6, 25.5]);
    // The hand starts at x 100 and, being mirrored, reaches 10 · 6 = 60 to the left, so the box
    // begins at 40. The sword's 900 by 900 must not widen it.
    expect(Tools.calcBoundingBoxToWorldWithoutChild(hand)).toMatchObject({ x: 40, y: -10, width: 60, height: 20 });
    expect([root.layer, hand.children[0].layer]).toEqual([Layers.UI_2D, Layers.UI_2D]);
  });

  test('one that was put out of sight returns to its place, and any other to the origin', () => {
    const [hidden, other] = [new Node(), new Node()];
    for (const node of [hidden, other]) node.setPosition(3, 4);
    Tools.setNodesOutScene([hidden]);
    expect([hidden.x, hidden.y]).toEqual([10_000, 10_000]);
    // `other` was never put out of sight, so no place is remembered for it and it loses its (3,
    // 4).
    Tools.setNodesOriginalPos([hidden, other]);
    expect([hidden.x, hidden.y, other.x, other.y]).toEqual([3, 4, 0, 0]);
  });

  test("pixels and the user interface's points turn into each other", () => {
    screen.resize(360, 640);
    // At this screen size a point is half a pixel, and y is counted from the opposite edge: 640 -
    // 200 / 2 = 540. The last conversion below only doubles and does not flip.
    const pixel = Tools.convertFguiPosToViewPortPos(100, 200);
    expect(pixel).toMatchObject({ x: 50, y: 540 });
    expect(CTools.convertScreenPosToFguiPos(pixel)).toMatchObject({ x: 100, y: 200 });
    expect(CTools.convertViewportPos2ScreenPos(pixel)).toMatchObject({ x: 100, y: 1080 });
  });

  test('a colour and an angle are tweened, and what has no colour is left alone', () => {
    const [lamp, stone, wheel] = [{ color: Color.BLACK }, { color: 'grey' }, new Node()];
    for (const target of [lamp, stone]) Tools.tweenColor(target, 1, new Color(200, 100, 0)).start();
    Tools.tweenEulerRotation(wheel, 1, { x: 0, y: 0, z: 40 }, { x: 0, y: 0, z: 400 }, 'quadIn').start();
    world.advance(0.5);
    // Halfway the colour is (100, 50, 0). `quadIn` has covered a quarter by then: 40 + 360 / 4 =
    // 130, so the full turn is really made and not shortened to nothing.
    expect([lamp.color.toHex(), stone.color, Math.round(wheel.angle)]).toEqual(['#643200', 'grey', 130]);
  });

  test.each([
    ['loadSpriteFrame', (width: number, height: number) => [width, height]],
    ['loadSpriteFrameKeepHeight', (width: number, height: number) => [(20 * width) / height, 20]],
    ['loadSpriteFrameKeepSize', () => [10, 20]],
  ] as const)('%s shows the picture that was asked for last', async (loader, sizeFor) => {
    const sprite = new Node().addComponent(Sprite);
    sprite.node.setContentSize(10, 20);
    const done = vi.fn();
    // Both loads are started on the same sprite without waiting. The second must win, yet `done`
    // is called for both.
    for (const path of ['art/items/item-coin', 'art/props-forest/pine']) CTools[loader](sprite, path, done);
    await world.settle();
    const { path, width = 0, height = 0 } = sprite.spriteFrame ?? {};
    expect([path, done.mock.calls.length]).toEqual(['art/props-forest/pine', 2]);
    expect([sprite.node.width, sprite.node.height]).toEqual(sizeFor(width, height).map(side => expect.closeTo(side)));
  });
});

test('a prefab and a texture are handed over, and nothing for what is missing', async () => {
  const got: Record<string, unknown> = {};
  for (const path of ['game/coinFly', 'game/unknown']) {
    CTools.loadPrefab(path, node => Object.assign(got, { [path]: node?.name }));
  }
  for (const path of ['art/items/item-coin', 'art/unknown']) {
    CTools.loadTexture(path, texture => Object.assign(got, { [path]: texture instanceof Texture }));
  }
  await world.settle();
  // The strict comparison tells a key holding undefined from an absent key, so it also proves that
  // the callback ran for the missing prefab.
  expect(got).toStrictEqual({
    'game/coinFly': 'coinFly',
    'game/unknown': undefined,
    'art/items/item-coin': true,
    'art/unknown': false,
  });
});

describe('skeletons', () => {
  async function load(path: string): Promise<Skeleton> {
    const skeleton = new Node().addComponent(Skeleton);
    director.scene.addChild(skeleton.node);
    const done = vi.fn();
    CTools.loadSkeleton(skeleton, path, done);
    await world.settle();
    // Holds for failed loads too: one call, with the skeleton itself.
    expect(done.mock.calls).toEqual([[skeleton]]);
    return skeleton;
  }

  test('a loaded one idles in its last skin, and tells what it has', async () => {
    const skeleton = await load('skeletons/brawler');
    const skins = CTools.getSkeletonSkins(skeleton);
    expect(skeleton).toMatchObject({ animation: 'idle', loop: true, skin: skins.at(-1) });
    // An unknown skin gives 0, which can't be told from the index of the first skin.
    expect([skeleton.skin, 'unknown'].map(skin => CTools.getSkinIndex(skeleton, skin))).toEqual([skins.length - 1, 0]);
    expect(CTools.getSkeletonAnimationTexts(skeleton)).toEqual(expect.arrayContaining(['idle', 'move', 'die']));
    expect(['die', 'unknown'].map(name => CTools.getSkeketonAnimationDuration(skeleton, name) > 0)).toEqual([
      true,
      false,
    ]);
  });

  test('one that fails to load has nothing', async () => {
    const skeleton = await load('skeletons/unknown');
    expect([CTools.getSkeletonSkins(skeleton), CTools.getSkeletonAnimations(skeleton)]).toEqual([[], []]);
  });

  test('its animations fade into each other, but for those that are left out', async () => {
    const skeleton = await load('skeletons/boss-crab');
    // The spy is set after loading, so whatever loading played is not counted.
    const play = vi.spyOn(Figure.prototype, 'play');
    CTools.setSkeletonMix(skeleton);
    for (const name of ['hit', 'move', 'die', 'idle']) skeleton.setAnimation(name, false);
    // Each call joins its arguments with a comma, the animation and then the fade. `die` starts
    // without a fade, and so does `idle` after it.
    expect(play.mock.calls.join(' ')).toBe('hit,0.1 move,0.1 die,0 idle,0');
    // The prototype is shared by all figures, so a spy left in place would outlive this test.
    play.mockRestore();
  });
});
