/*
 * Checks the scene tree, component life cycle, cameras, touches and clock by driving a fresh
 * `HeadlessWorld` frame by frame. Hooks and listeners push short strings to `heard`, and a test
 * compares the joined list with the exact order it expects. `told` empties that list as it reads
 * it, so an expectation covers just what happened since the one before.
 */
import { beforeEach, expect, test } from 'vitest';
import { Camera } from './Camera';
import { Component } from './Component';
import { director } from './director';
import { HeadlessWorld } from './headless/HeadlessWorld';
import { Layers } from './Layers';
import { Node } from './Node';
import { Scene } from './Scene';
import { ResolutionPolicy, screen } from './screen';
import { tween } from './tween/Tween';

let game: HeadlessWorld;
let heard: string[];

class Witness extends Component {
  /**
   * Replaced by a test that wants to act in the middle of a frame. It runs after the update has
   * been noted, so its effects are listed behind that entry.
   */
  during = () => {};
  override onLoad = () => this.note('load');
  override onEnable = () => this.note('enable');
  override start = () => this.note('start');
  override onDisable = () => this.note('disable');
  override onDestroy = () => this.note('destroy');

  override update(): void {
    this.note('update');
    this.during();
  }

  private note(hook: string): void {
    heard.push(`${this.node.name} ${hook}`);
  }
}

/**
 * The parent is assigned before `values`, because a node without one ignores `zIndex`. The default
 * is evaluated at each call and so names the scene that is current then; an explicit `null` leaves
 * the node loose.
 */
function add(name: string, parent: Node | null = director.scene, values: Partial<Node> = {}): Node {
  return Object.assign(new Node(name), { parent }, values);
}

/**
 * `splice(0)` takes out all entries and leaves the same array empty for the next round.
 */
const told = () => heard.splice(0).join(', ');

beforeEach(() => {
  game = new HeadlessWorld().start();
  heard = [];
});

test('a branch loads whole before any of it is enabled, and starts once', () => {
  const outer = add('a', null);
  outer.addComponent(Witness);
  add('b', outer).addComponent(Witness);
  expect(told()).toBe('');

  outer.parent = director.scene;
  expect(told()).toBe('a load, b load, a enable, b enable');
  game.step();
  expect(told()).toBe('a start, b start, a update, b update');

  // Waking a second time enables the components again, but neither loads nor starts them again.
  outer.active = false;
  game.step();
  outer.active = true;
  game.step();
  expect(told()).toBe('a disable, b disable, a enable, b enable, a update, b update');

  // The whole branch is disabled from the top first; after that children are destroyed before
  // their parent's own components.
  outer.destroy();
  expect(told()).toBe('a disable, b disable, b destroy, a destroy');
  expect(director.scene.children).toEqual([]);
});

test('what a frame destroys is not updated, and what it adds is updated from the next', () => {
  const first = add('a').addComponent(Witness);
  const second = add('b').addComponent(Witness);
  game.step();
  told();
  first.during = () => {
    // Disarms itself first, or the second frame would add another node.
    first.during = () => {};
    second.node.destroy();
    add('c').addComponent(Witness);
  };
  // In the first frame b is gone before its turn and c is only loaded and enabled. The second
  // frame starts c before any update runs.
  game.step(2);
  expect(told()).toBe('a update, b disable, b destroy, c load, c enable, c start, a update, c update');
});

test('siblings are sorted by zIndex once a frame, equal ones as they were', () => {
  const parent = add('parent');
  // Sorted by value this gives b 1, d 1, c 3, a 5; b stays before d because it was added earlier.
  for (const [name, zIndex] of Object.entries({ a: 5, b: 1, c: 3, d: 1 })) add(name, parent, { zIndex });
  game.step();
  expect(parent.children.map(child => child.name).join('')).toBe('bdca');
  expect(add('loose', null, { zIndex: 7 }).zIndex).toBe(0);
});

test('points go between spaces through turns, mirrors and new parents', () => {
  const parent = add('parent', director.scene, { x: 100, y: 50, angle: 90, scaleX: -2 });
  const child = add('child', parent, { x: 10, y: 5, z: 3 });
  // Scaling turns (10, 5) into (-20, 5), the quarter turn makes that (-5, -20), and the parent's
  // position brings it to (95, 30).
  expect(child.worldPosition.equals({ x: 95, y: 30 })).toBe(true);
  expect(parent.convertToNodeSpace({ x: 95, y: 30 }).equals(child.position)).toBe(true);

  child.setParent(director.scene, true);
  expect(child.position.equals({ x: 95, y: 30 })).toBe(true);
  // The middle of the screen is 0 here, so with 720 visible units x becomes 360. Depth must
  // survive the move.
  child.gx = 0;
  expect([child.x, child.z]).toEqual([360, 3]);
  // The scene is an ancestor of the child, so hanging it there would close a circle.
  expect(() => director.scene.setParent(child)).toThrow();
});

test('a persistent node passes to the next scene without noticing', () => {
  const kept = add('kept');
  kept.addComponent(Witness);
  add('old').addComponent(Witness);
  director.addPersistentNode(kept);
  told();
  director.runScene(new Scene('next'), () => heard.push('switch'));
  // The callback runs once the old scene is destroyed, and the kept node's witness reports nothing
  // at all.
  expect(told()).toBe('old disable, old destroy, switch');
  expect(kept.parent?.name).toBe('next');
});

test('a restart ends timers, tweens, listeners and persistent nodes, and boots again', () => {
  game.start(() => heard.push('boot'));
  const kept = add('kept');
  director.addPersistentNode(kept);
  game.clock.setInterval(() => heard.push('timer'), 10);
  director.on('after-update', () => heard.push('listener'));
  tween({})
    .call(() => heard.push('tween'))
    .start();
  director.restart();
  // Three frames give a surviving timer, tween or listener the chance to be heard.
  game.step(3);
  expect(told()).toBe('boot, boot');
  expect(kept.isValid).toBe(false);
});

test('a camera and the screen agree about points, also with screen left over', () => {
  screen.resize(1080, 2640);
  screen.setDesignResolution(720, 1680, ResolutionPolicy.SHOW_ALL);
  // The smaller ratio wins: 1080 / 720 is 1.5, against about 1.57 for the height. So 2640 / 1.5 =
  // 1760 units are visible, while the design takes 1680 * 1.5 = 2520 pixels and leaves 60 at
  // either end.
  expect(screen.visibleSize).toEqual({ width: 720, height: 1760 });
  expect(screen.viewport).toMatchObject({ x: 0, y: 60, width: 1080, height: 2520 });

  const camera = add('camera', director.scene, { x: 1000, y: -200 }).addComponent(Camera);
  camera.orthoHeight = 440;
  // `orthoHeight` is half the height shown: 880 units on 2640 pixels make 3 pixels a unit. A point
  // 100 to the right of the camera lies 300 pixels from the middle, at 540 + 300.
  expect(camera.worldToScreen({ x: 1100, y: -200 })).toEqual({ x: 840, y: 1320 });
  expect(camera.screenToWorld({ x: 540, y: 0 })).toEqual({ x: 1000, y: -640 });
  const hud = add('hud', director.scene, { layer: Layers.UI_2D, y: 1760 });
  // The camera's centre is (360, 880) in the interface, and the node's origin at 1760 is
  // subtracted from that.
  expect(camera.convertToUINode({ x: 1000, y: -200 }, hud)).toEqual({ x: 360, y: -880 });
});

test('a touch goes to the topmost node, bubbles, and is cancelled when it ends outside', () => {
  const area = { x: 100, y: 100, width: 100, height: 100 };
  const root = add('root', director.scene, { layer: Layers.UI_2D });
  // Both areas reach from 50 to 150, since nodes are anchored in their middle. The later sibling
  // lies on top, and the root, which has no size, hears by bubbling alone.
  for (const node of [root, add('under', root, area), add('over', root, area)]) {
    for (const type of ['touch-start', 'touch-end', 'touch-cancel'] as const) {
      node.on(type, event => heard.push(`${node.name} ${type}${event.isClick() ? ' click' : ''}`));
    }
  }
  game.touch('start', { x: 100, y: 100 });
  game.touch('end', { x: 119, y: 100 });
  expect(told()).toBe('over touch-start, root touch-start, over touch-end click, root touch-end click');
  game.touch('start', { x: 140, y: 100 });
  // 161 is beyond the edge at 150, so the touch is cancelled instead of ended.
  game.touch('end', { x: 161, y: 100 });
  expect(told()).toBe('over touch-start, root touch-start, over touch-cancel, root touch-cancel');
});

test('an interval of a frame fires once in every frame, and once after time in the background', () => {
  let fired = 0;
  game.clock.setInterval(() => fired++, 1000 / 60);
  const began = game.clock.now();
  // 600 seconds of 60 frames are 36,000 rounds; a rounding error that skipped or doubled a frame
  // would show in the count.
  game.advance(600);
  expect([fired, game.clock.now() - began]).toEqual([36_000, 600_000]);
  // An hour would hold 216,000 rounds, but they are not made up for: a single one fires.
  game.clock.skip(3_600_000);
  game.clock.advance(1);
  expect(fired).toBe(36_001);
});
