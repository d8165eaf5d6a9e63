// A map as the map tool reads it.
import type { Point } from '@/battle/actor/Point';
import type { NodeData } from '@/engine/prefab/prefabData';
import { component, instance, node, resource, sprite } from '../prefabs/kit';
import { type Layout, outlinesOf, type Prop, pathOf, type ViewBoxOf } from './Layout';
import type { GameMap } from './maps';
import type { Monster } from './placing/formation';
import type { Chest } from './placing/populate';
import type { Road } from './placing/Road';

/** Only for culling: a figure takes its prefab's size when it is first shown. */
const FIGURE = { width: 160, height: 160, anchorY: 0 };

export const groundPath = (layoutName: string) => `game/map/grounds/${layoutName}`;
export const groundPrefabPath = (layoutName: string) => `${groundPath(layoutName)}-prefab`;

export const groundPrefab = (layoutName: string, { size: [width, height] }: Layout) =>
  node('ground', { width, height }, [component('Ground', { ground: resource(groundPath(layoutName)) })]);

/**
 * The layout supplies the landscape, and `populate` adds whoever stands on it. The node tree is
 * built only afterwards, because `populate` also adds stops to the road's lanes, and `roadNode`
 * reads them.
 */
export function mapPrefab(map: GameMap, layout: Layout, viewBoxOf: ViewBoxOf): NodeData {
  const [width, height] = layout.size;
  // Maps such as `MapPlayer` return no road, lights or points: the defaults cover the last two,
  // and a missing road leaves out the `roadPath` node.
  const { road, monsters, chests, lights = [], points = {} } = map.populate(layout, viewBoxOf);
  // Lights have to be sorted in among the props to keep the order back to front: a foot at y 300
  // comes before one at y -50. Spreading into a new array leaves the layout's own list unsorted.
  const standing = [...layout.props, ...lights].sort(([, , y], [, , other]) => other - y);
  const ground = instance(groundPrefabPath(map.layout), 'ground', { width, height });
  const propNodes = (props: Prop[]) => props.map(prop => propNode(prop, viewBoxOf));
  const drops = chests.flatMap(({ id, drops }) => drops.map((drop, index) => node(`${id}_dropPos${index + 1}`, drop)));

  return node(map.name, {}, [
    node('mapArea', { width, height }),
    node('background', {}, [ground, ...propNodes(layout.flat)]),
    node('decorate', {}, [component('MapPrefabZIndex'), ...propNodes(standing)]),
    node('actors', {}, [component('MapAttackRangeShow'), ...monsters.map(monsterNode), ...chests.map(chestNode)]),
    node('pathPoints', {}, [...drops, ...Object.entries(points).map(([name, [x, y]]) => node(name, { x, y }))]),
    ...(road ? [roadNode(road)] : []),
    node('colliders', {}, outlinesOf(layout).map(obstacleNode)),
  ]);
}

function propNode([picture, x, y, scale]: Prop, viewBoxOf: ViewBoxOf): NodeData {
  const path = pathOf(picture);
  const [left, top, width, height] = viewBoxOf(path);
  // The view box counts y downwards from the foot, the anchor upwards from the lower edge. With
  // left -30, top -90, width 60 and height 100, the anchor is 0.5, 0.1.
  const anchor = { anchorX: -left / width, anchorY: (top + height) / height };
  return node(picture.replace('/', '-'), { x, y, scaleX: scale, scaleY: Math.abs(scale), width, height, ...anchor }, [
    sprite(path),
  ]);
}

function monsterNode({ id, figure, x, y, facing }: Monster, index: number): NodeData {
  // The index runs through all monsters of the map, so several with the same id still get
  // different names.
  const name = id === 'boss' ? 'BOSS_boss' : `MONSTER_${id}_${index + 1}`;
  return instance(`game/monster/${figure}`, name, { x, y, scaleX: facing, ...FIGURE });
}

const chestNode = ({ id, x, y }: Chest) => instance('game/box/chest', `BOX_${id}`, { x, y, ...FIGURE });

const obstacleNode = (outline: Point[]) =>
  node('obstacle', {}, [component('PolygonCollider2D', { points: outline.map(({ x, y }) => ({ x, y })) })]);

/** A fork and the road point before it are one node, and its branches count from there. */
function roadNode({ stretches }: Road): NodeData {
  const nodes = stretches.flatMap((lanes, index) => {
    const { points } = lanes[0];
    const endsAtFork = index < stretches.length - 1;
    // The last point before a fork is left out here, since the `roadFork` node stands for it.
    if (lanes.length === 1) return (endsAtFork ? points.slice(0, -1) : points).map(point => node('roadPoint', point));

    const [fork] = points;
    const branchPoint = ({ x, y }: Point) => node('roadPoint', { x: x - fork.x, y: y - fork.y });
    // Each lane of a fork begins at the fork and ends at the join. Both are cut off: the first is
    // the parent node, the second opens the next common stretch. With the fork at 100, 50, a
    // branch point at 160, 20 becomes 60, -30.
    const branches = lanes.map(lane => node('branch', {}, lane.points.slice(1, -1).map(branchPoint)));
    return node('roadFork', fork, branches);
  });
  return node('roadPath', {}, nodes);
}
