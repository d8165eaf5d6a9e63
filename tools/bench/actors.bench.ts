/*
 * Measures the CPU time for a frame of a headless world full of walking monsters, once with 500
 * and once with 2,000. The field is built to fit the count, so both crowds are equally dense. The
 * two measurements run one after the other, since cpuTime reads the clock of the whole process.
 */
import { MeshGeneration } from '@/battle/actor/mapTool/mesh/MeshGeneration';
import { director } from '@/engine/director';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { bootActors, Crowd } from '../headless/Crowd';
import { cpuTime } from './cpuTime';
import type { Measure } from './main';

/** A field has one rock, and this many walkers, on each square of this side. */
const SQUARE = 600;
const WALKERS_A_SQUARE = 20;
const FRAMES = 600;

function field(squaresAcross: number) {
  const map = { x: 0, y: 0, width: squaresAcross * SQUARE, height: squaresAcross * SQUARE };
  // The field is centred on the origin: 500 walkers need 25 squares, so 5 across, with middles at
  // -1200, -600, 0, 600 and 1200.
  const middles = Array.from({ length: squaresAcross }, (_, index) => (index + 0.5) * SQUARE - map.width / 2);
  const rocks = middles.flatMap(x =>
    middles.map(y => [
      { x: x - 90, y },
      { x, y: y - 60 },
      { x: x + 90, y },
      { x, y: y + 60 },
    ]),
  );
  return { map, navigation: new MeshGeneration('field', map, rocks).finish().navigation };
}

/** All walkers are shown, so each has a node, a playing skeleton and a collider. */
async function millisecondsAFrame(count: number): Promise<Measure> {
  const game = new HeadlessWorld({ readFile: readBuiltFile }).start(bootActors);
  const crowd = new Crowd(field(Math.sqrt(count / WALKERS_A_SQUARE)), director.scene);
  crowd.add(count, 'game/monster/monster-bamboo');
  await game.settle();
  const run = () => {
    for (let frame = 0; frame < FRAMES; frame++) {
      crowd.update(1 / 60);
      game.step();
    }
  };
  run();
  // The run before this one is left untimed as a warm-up. Other work can only add time, so the
  // least of three runs comes nearest to the true cost.
  const figure = Math.min(cpuTime(run), cpuTime(run), cpuTime(run)) / FRAMES;
  return { name: `actors${count}`, figure, unit: 'ms a frame' };
}

export default async (): Promise<Measure[]> => [await millisecondsAFrame(500), await millisecondsAFrame(2000)];
