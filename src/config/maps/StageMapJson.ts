import type { Point } from '@/engine/math/Vec2';
import type { ActorResData } from './ActorResData';

/** A stage map file, as the map tool writes it and a battle reads it. Map units, y upwards. */
export interface StageMapJson {
  /** The map's rectangle, centred on (x, y). */
  map: { width: number; height: number; x: number; y: number };
  actors: MapActorRecord[];
  /** By name, in the order of the map prefab. */
  pathPoints: Record<string, PathPoint>;
  /** Always empty: obstacles reach the game through `navigation`. */
  colliders: never[];
  roadPath: RoadSegment | null;
  navigation: NavigationData;
}

export interface MapActorRecord extends Point {
  /** An `ACTOR_CATEGORY`, or the class name of a non-player character. */
  category: string;
  id: string;
  /** Only backgrounds and decorations have one. */
  zIndex?: number;
  scaleX: number;
  scaleY: number;
  width: number;
  height: number;
  anchorX: number;
  anchorY: number;
  actorResData: ActorResData;
}

export interface PathPoint extends Point {
  name: string;
}

export enum ROAD_NODE_TYPE {
  road_point = 1,
  road_segment = 2,
  road_fork = 3,
}

export interface RoadSegment {
  type: ROAD_NODE_TYPE.road_segment;
  elements: RoadPathElement[];
}

export type RoadPathElement = RoadPoint | RoadFork;

interface RoadLink {
  uid: number;
  pos: Point;
  lastUid: number;
  /** 0 at the end of the road. */
  nextUid: number;
}

export interface RoadPoint extends RoadLink {
  type: ROAD_NODE_TYPE.road_point;
}

/** Always follows a road point at the same place. */
export interface RoadFork extends RoadLink {
  type: ROAD_NODE_TYPE.road_fork;
  roadSegment: RoadSegment[];
}

/** The navigation mesh as lists that refer to each other by index, with -1 for none. */
export interface NavigationData {
  allPointDatas?: Point[];
  allEdgeDatas?: EdgeData[];
  allTriangleDatas?: TriangleData[];
  allPolygonDatas?: PolygonData[];
}

export interface EdgeData {
  START: number;
  END: number;
  LEFT_TRI: number;
  RIGHT_TRI: number;
}

export interface TriangleData {
  pointA: number;
  pointB: number;
  pointC: number;
  edge1: number;
  edge2: number;
  edge3: number;
  bObstacle: boolean;
  centerOfGravity: Point;
}

export interface PolygonData {
  triangles: number[];
  /** The ring, counter-clockwise. */
  points: number[];
  /** Includes the polygon itself. */
  neighbours: number[];
  edges: number[];
  bObstacle: boolean;
  centerOfGravity: Point;
}
