/*
 * Sets up a headless world with a UI root for the toolkit tests and, if wanted, builds a layout in
 * it. mount calls startUi first, registers the layout and its companions as the package "test",
 * then creates the main component and adds it to the root.
 */
import { director } from '@/engine/director';
import { type HeadlessOptions, HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import type { TouchPhase } from '@/engine/input/PointerInput';
import { Node } from '@/engine/Node';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { ObjectFactory } from '@/toolkit/ObjectFactory';
import type { ComponentData } from '@/toolkit/packageData';
import { UiPackage } from '@/toolkit/UiPackage';

const WIDTH = 720;
const HEIGHT = 1280;

/** An empty UI on a screen of 720 by 1280, with fingers that take UI coordinates. */
export function startUi(options?: HeadlessOptions) {
  const world = new HeadlessWorld(options).start();
  const canvas = new Node('canvas');
  // The root is created on a canvas centred on the screen and already in the scene.
  canvas.setPosition(WIDTH / 2, HEIGHT / 2);
  director.scene.addChild(canvas);
  const root = UiRoot.create(canvas);

  // World touches count y from the bottom and UI coordinates from the top, hence the flip.
  const touch = (phase: TouchPhase, x: number, y: number, id?: number) => world.touch(phase, { x, y: HEIGHT - y }, id);
  /** Takes a frame for each of its steps. */
  const drag = (x: number, y: number, toX: number, toY: number, steps = 1) => {
    touch('start', x, y);
    for (let step = 1; step <= steps; step += 1) {
      // Moves are evenly spaced: 100 in 5 steps gives 20 per frame.
      touch('move', x + ((toX - x) * step) / steps, y + ((toY - y) * step) / steps);
      world.step();
    }
    touch('end', toX, toY);
  };
  const tap = (x: number, y: number) => world.tap({ x, y: HEIGHT - y });
  return { world, root, touch, drag, tap };
}

/** Shows a layout. It can use `others` as "ui://test/<name>". */
export function mount(layout: ComponentData, others: Record<string, ComponentData> = {}, options?: HeadlessOptions) {
  const ui = startUi(options);
  // The copy keeps changes to the built data away from layouts shared between tests.
  const components: Record<string, ComponentData> = JSON.parse(JSON.stringify({ ...others, Main: layout }));
  UiPackage.add({ name: 'test', components, dependencies: [] });
  const view = ObjectFactory.createObject('ui://test/Main');
  if (!view) throw new Error('The layout was not built.');
  return { ...ui, view: ui.root.addChild(view) };
}
