/*
 * Builds a tree of road elements from prefab nodes in two passes. The first numbers the elements
 * and works out positions; the second links them, since an element's successor has no uid until it
 * has been read.
 */
import { ROAD_NODE_TYPE, type RoadPathElement, type RoadSegment } from '@/config/maps/StageMapJson';
import type { NodeData } from '@/engine/prefab/prefabData';
import type { Point } from '../Point';
import { activeChildren, positionOf } from './prefabNodes';

/** Reads the "roadPath" node of a map prefab: road points, and forks with one child for each branch. */
export function readRoad(roadNode: NodeData): RoadSegment {
  // Starts at 1 because 0 stands for no neighbour at either end of the road.
  let _uid = 1;
  const newLink = (pos: Point) => ({ uid: _uid++, pos, lastUid: 0, nextUid: 0 });

  function readElements(node: NodeData, offset?: Point): RoadPathElement[] {
    const isPoint = node.name.includes('roadPoint');
    if (!isPoint && !node.name.includes('roadFork')) return [];

    const point: RoadPathElement = { type: ROAD_NODE_TYPE.road_point, ...newLink(positionOf(node, offset)) };
    if (isPoint) return [point];

    const link = newLink(point.pos);
    const roadSegment = activeChildren(node).map(branch => readSegment(branch, positionOf(node)));
    // A fork yields two elements at one position. For point, fork with a one-point branch, point,
    // the uids are 1, then 2 and 3, then 4, then 5.
    return [point, { type: ROAD_NODE_TYPE.road_fork, ...link, roadSegment }];
  }

  function readSegment(node: NodeData, offset?: Point): RoadSegment {
    return {
      type: ROAD_NODE_TYPE.road_segment,
      elements: activeChildren(node).flatMap(child => readElements(child, offset)),
    };
  }

  const road = readSegment(roadNode);
  linkSegment(road, 0, 0);
  return road;
}

/** A branch comes from its fork, and goes on where the fork does. */
function linkSegment({ elements }: RoadSegment, before: number, after: number): void {
  for (const [index, element] of elements.entries()) {
    element.lastUid = elements[index - 1]?.uid ?? before;
    element.nextUid = elements[index + 1]?.uid ?? after;
    if (element.type !== ROAD_NODE_TYPE.road_fork) continue;

    // Runs after the fork's own nextUid is set. In that example the branch point gets lastUid 3
    // and nextUid 5.
    for (const branch of element.roadSegment) linkSegment(branch, element.uid, element.nextUid);
  }
}
