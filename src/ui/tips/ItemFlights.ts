/*
 * Sends pooled icon nodes over the tip layer from one point to another. The public methods differ
 * in count, end scale and the departure they hand to `launch`. That loads the prefab, takes nodes
 * from the one pool, lets the departure queue its tween steps and adds the flight to the goal
 * behind them. The last step of the tween puts the node back into the pool.
 */
import { Sprite } from '@/engine/draw/Sprite';
import { clamp, lerp } from '@/engine/math/scalar';
import type { Point } from '@/engine/math/Vec2';
import type { Node } from '@/engine/Node';
import { Prefab } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { type Tween, tween } from '@/engine/tween/Tween';
import { world } from '@/engine/world';
import { log } from '@/foundation/log';
import { FguiViewLayer } from '@/ui/FguiViewLayer';
import { ViewManager } from '@/ui/ViewManager';
import { VexelNodePool } from './VexelNodePool';

/**
 * A larger count is cut to this: 250 coins still fly as 10 icons.
 */
const MOST_ICONS = 10;
/** Of each hop: how far along the way it ends, its share of the height, and its seconds. */
const HOPS = [
  { reach: 0.5, height: 1, seconds: 0.3 },
  { reach: 0.75, height: 0.5, seconds: 0.2 },
  { reach: 1, height: 0.25, seconds: 0.1 },
];

/** What an icon does before it flies to its goal. */
type Departure = (flight: Tween<Node>, start: Point, index: number) => void;

/** Item icons that fly over the screen, between points in global UI coordinates. */
export class ItemFlights {
  /**
   * Made when the prefab first arrives, then shared by all later flights.
   */
  private itemFlyPool: VexelNodePool | null = null;

  fly(iconPath: string, from: Point, to: Point): void {
    this.launch(iconPath, 1, from, to, 0, flight => {
      flight.set({ scale: scaleOf(0) }).to(0.3, { scale: scaleOf(1) }, { easing: 'backOut' });
    });
  }

  burst(iconPath: string, count: number, from: Point, to: Point): void {
    this.launch(iconPath, count, from, to, 0.5, (flight, start) => {
      // Each icon picks its own direction and a distance of 50 to 75, so the icons spread into a
      // ring before they leave for the goal.
      const angle = world.random() * 2 * Math.PI;
      const radius = randomWhole(50, 75);
      const position = { x: start.x + Math.cos(angle) * radius, y: start.y + Math.sin(angle) * radius };
      flight.set({ scale: scaleOf(0) });
      flight.to(0.3, { position, scale: scaleOf(1) }).delay(0.2);
    });
  }

  jump(iconPath: string, count: number, from: Point, to: Point): void {
    // The sides alternate from a random start: with 1, icon 0 lands on the right, icon 1 on the
    // left, icon 2 on the right again.
    const firstSide = randomWhole(0, 1);
    this.launch(iconPath, count, from, to, 0.5, (flight, start, index) => {
      const distance = randomWhole(0, 100);
      const landing = {
        x: start.x + ((firstSide + index) % 2 ? distance : -distance),
        y: start.y + randomWhole(20, 30),
      };
      // A near landing still gets a good bounce: a distance of 30 gives a height of 70, a distance
      // of 85 gives 85.
      const fullHeight = 100 * clamp(distance / 100, 0.7, 1);
      let startPos = start;
      flight.set({ scale: scaleOf(1) });
      // Each hop starts where the last one ended, so the curves join. At a full height of 80 they
      // rise 80, 40 and 20.
      for (const { reach, height, seconds } of HOPS) {
        const endPos = between(start, landing, reach);
        const midPos = between(startPos, endPos, 0.5);
        // A curve rises half as high as its middle point.
        midPos.y += 2 * fullHeight * height;
        // The factor lies between 0.8 and 1.5 and is drawn for each hop, so the first takes 0.24
        // to 0.45 s and the icons fall out of step.
        flight.bezierTo((seconds * randomWhole(8, 15)) / 10, { startPos, midPos, endPos });
        startPos = endPos;
      }
      flight.delay(0.1);
    });
  }

  private launch(iconPath: string, count: number, from: Point, to: Point, endScale: number, depart: Departure): void {
    resources.load('game/coinFly', Prefab, (error, prefab) => {
      const layer = ViewManager.getLayerRoot(FguiViewLayer.tip);
      if (!prefab || !layer) {
        log.error(error);
        return;
      }

      this.itemFlyPool ??= new VexelNodePool(prefab);
      const pool = this.itemFlyPool;
      // UI coordinates grow downwards and node coordinates upwards, hence the turned sign: with
      // the layer at 0, a y of 300 becomes -300. Departures get the converted start.
      const [start, goal] = [from, to].map(({ x, y }) => ({ x: x - layer.x, y: layer.y - y }));
      for (let index = 0; index < Math.min(count, MOST_ICONS); index++) {
        const node = pool.get();
        showIcon(node, iconPath);
        node.setPosition(start);
        // A reused node still has the end scale of its last flight, such as 0.5. The departure's
        // first step sets the scale it needs.
        node.setScale(0, 0);
        layer.node.addChild(node);

        const flight = tween(node);
        depart(flight, start, index);
        flight.to(0.5, { position: goal, scale: scaleOf(endScale) }, { easing: 'sineIn' });
        flight.call(() => pool.put(node)).start();
      }
    });
  }
}

function showIcon(node: Node, iconPath: string): void {
  const sprite = node.getChildByName('icon')?.getComponent(Sprite);
  resources.load(iconPath, SpriteFrame, (_error, frame) => {
    // The picture may arrive after the node has been destroyed.
    if (!sprite?.isValid) return;
    sprite.spriteFrame = frame;
    sprite.sizeToFrame();
  });
}

const scaleOf = (factor: number) => ({ x: factor, y: factor });
const between = (from: Point, to: Point, share: number) => ({
  x: lerp(from.x, to.x, share),
  y: lerp(from.y, to.y, share),
});
/**
 * Both ends can come up: for 0 and 1 the random share is doubled and rounded down, which gives 0
 * or 1.
 */
const randomWhole = (least: number, most: number) => least + Math.floor(world.random() * (most - least + 1));
