import { cutIntoBands } from '@/battle/actor/ground/cutIntoBands';
import type { GroundData } from '@/battle/actor/ground/GroundData';
import { director } from '@/engine/director';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { groundPath } from '../../content/maps/mapPrefab';
import { MAPS } from '../../content/maps/maps';
import { sum } from '../../content/tables/rules/numbers';
import { builtJson, builtMap } from '../headless/builtMaps';
import { Crowd } from '../headless/Crowd';
import { cpuTime } from './cpuTime';
import type { Measure } from './main';

const PATHS = 5000;
/** A screen of 1280 touches at most this many bands. */
const BANDS_IN_VIEW = 5;

const largest = <Item>(items: Item[], sizeOf: (item: Item) => number) =>
  items.reduce((best, item) => (sizeOf(item) > sizeOf(best) ? item : best));

function pathTime(): Measure {
  new HeadlessWorld().start();
  const map = largest(
    MAPS.map(({ name }) => builtMap(name)),
    ({ navigation }) => navigation.allPolygonDatas?.length ?? 0,
  );
  const crowd = new Crowd(map, director.scene);
  const points = Array.from({ length: PATHS + 1 }, () => crowd.walkablePoint());
  const milliseconds = cpuTime(() => {
    for (let index = 0; index < PATHS; index++) crowd.findPath(points[index], points[index + 1]);
  });
  return { name: 'path', figure: milliseconds / PATHS, unit: 'ms' };
}

function groundCost(): Measure[] {
  const grounds = [...new Set(MAPS.map(map => map.layout))].map(layout => {
    const ground = builtJson<GroundData>(groundPath(layout));
    const triangles: number[] = [];
    const milliseconds = cpuTime(() => triangles.push(...cutIntoBands(ground).map(band => band.indices.length / 3)));
    return { triangles, milliseconds };
  });
  const { triangles } = largest(grounds, ground => sum(ground.triangles));
  const inView = Math.max(...triangles.map((_, band) => sum(triangles.slice(band, band + BANDS_IN_VIEW))));
  return [
    { name: 'ground-whole', figure: sum(triangles), unit: 'triangles' },
    { name: 'ground-in-view', figure: inView, unit: 'triangles' },
    // The first battle after a launch runs code that has not been compiled yet.
    { name: 'ground-cut-first', figure: grounds[0].milliseconds, unit: 'ms' },
    { name: 'ground-cut', figure: sum(grounds.map(ground => ground.milliseconds)) / grounds.length, unit: 'ms' },
  ];
}

export default async (): Promise<Measure[]> => [pathTime(), ...groundCost()];
