/*
 * Measures the mean CPU time of finding a path on the built map with the most navigation polygons.
 * A headless world is started first, since the crowd is placed in the director's scene.
 */
import { director } from '@/engine/director';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { MAPS } from '../../content/maps/maps';
import { builtMap } from '../headless/builtMaps';
import { Crowd } from '../headless/Crowd';
import { cpuTime } from './cpuTime';
import type { Measure } from './main';

const PATHS = 5000;

/**
 * Of equals the first wins. An empty list throws, as reduce has no starting value here.
 */
const largest = <Item>(items: Item[], sizeOf: (item: Item) => number) =>
  items.reduce((best, item) => (sizeOf(item) > sizeOf(best) ? item : best));

function pathTime(): Measure {
  new HeadlessWorld().start();
  const map = largest(
    MAPS.map(({ name }) => builtMap(name)),
    ({ navigation }) => navigation.allPolygonDatas?.length ?? 0,
  );
  const crowd = new Crowd(map, director.scene);
  // One point more than paths, because each path's end is the next one's start. They are drawn
  // beforehand to keep that work out of the timing.
  const points = Array.from({ length: PATHS + 1 }, () => crowd.walkablePoint());
  const milliseconds = cpuTime(() => {
    for (let index = 0; index < PATHS; index++) crowd.findPath(points[index], points[index + 1]);
  });
  return { name: 'path', figure: milliseconds / PATHS, unit: 'ms' };
}

export default async (): Promise<Measure[]> => [pathTime()];
