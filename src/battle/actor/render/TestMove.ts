import { Component } from '@/engine/Component';
import { tween } from '@/engine/tween/Tween';
import { world } from '@/engine/world';

/** Drifts its node to and fro, to judge how smoothly something moves. The console knows the node as `testNode`. */
export class TestMove extends Component {
  override start(): void {
    world.globals.testNode = this.node;
    tween(this.node).to(5, { x: 50, y: 50 }).to(10, { x: -50, y: -50 }).repeatForever().start();
  }
}
