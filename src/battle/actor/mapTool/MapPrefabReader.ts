/*
 * Sorts the groups directly below a map's root by name and turns them into the records of a stage
 * map file. Everything is read in the constructor; after that the data, the outlines and the
 * warnings are ready to use. Obstacle outlines are gathered separately, from the whole tree
 * instead of from named groups. Nodes that are switched off are left out together with all that
 * hangs below them.
 */
import * as v from 'valibot';
import { ACTOR_CATEGORY, ACTOR_COMPONENT_TYPE } from '@/config/Const';
import { type ActorResData, prefabResData } from '@/config/maps/ActorResData';
import type { MapActorRecord, StageMapJson } from '@/config/maps/StageMapJson';
import type { Size } from '@/engine/math/Vec2';
import type { NodeData } from '@/engine/prefab/prefabData';
import type { Point } from '../Point';
import type { Outline } from './mesh/outlines';
import { activeChildren, positionOf } from './prefabNodes';
import { readRoad } from './readRoad';

const PointSchema = v.object({ x: v.number(), y: v.number() });
/**
 * A collider saved without an offset counts as having none; malformed points make the parse throw.
 */
const OutlineSchema = v.object({ points: v.array(PointSchema), offset: v.optional(PointSchema, { x: 0, y: 0 }) });
const SpriteSchema = v.object({ spriteFrame: v.object({ path: v.string() }) });

/** Reads a map prefab, as it was saved, into a stage map file that lacks only its navigation mesh. */
export class MapPrefabReader {
  /**
   * The navigation stays empty here; the exporter fills it into this same object once the mesh is
   * finished.
   */
  readonly mapJsonData: StageMapJson = {
    map: { width: 0, height: 0, x: 0, y: 0 },
    actors: [],
    pathPoints: {},
    colliders: [],
    roadPath: null,
    navigation: {},
  };
  readonly outlines: Outline[];
  /** What the designer should look at. */
  readonly warnings: string[] = [];
  /**
   * The last number given to a piece of scenery, shared by background and decoration groups.
   */
  private bgZIndex = 0;

  constructor(mapNode: NodeData) {
    for (const group of activeChildren(mapNode)) this.readGroup(group);
    this.outlines = outlinesBelow(mapNode);
  }

  /** Of the navigation rectangle: centred on the origin, around the map wherever that lies, in whole hundreds. */
  get navigationSize(): Size {
    const { width, height, x, y } = this.mapJsonData.map;
    // A rectangle centred on the origin must reach the map's far edge on both sides, hence twice
    // the centre's distance. A size of 960 centred at -100 needs 960 + 200 = 1160, which becomes
    // 1200.
    const around = (size: number, centre: number) => 100 * Math.ceil((size + 2 * Math.abs(centre)) / 100);
    return { width: around(width, x), height: around(height, y) };
  }

  /**
   * The order of the tests matters: a name with both "background" and "decorate" in it counts as
   * background. Groups with other names are ignored.
   */
  private readGroup(group: NodeData): void {
    const { name, width = 0, height = 0 } = group;
    if (name === 'mapArea') this.mapJsonData.map = { width, height, ...positionOf(group) };
    else if (name.includes('background')) this.readScenery(group, ACTOR_CATEGORY.BACKGROUND);
    else if (name.includes('decorate')) this.readScenery(group, ACTOR_CATEGORY.DECORATE);
    else if (name === 'actors') this.mapJsonData.actors.push(...activeChildren(group).map(actorRecord));
    else if (name === 'pathPoints') this.readPathPoints(group);
    else if (name === 'roadPath') this.mapJsonData.roadPath = readRoad(group);
  }

  private readScenery(group: NodeData, category: ACTOR_CATEGORY): void {
    for (const piece of activeChildren(group)) {
      // Counts on across groups, so after a group of three pieces the next group starts at 4, and
      // the prefab's order becomes the drawing order.
      this.bgZIndex += 1;
      const actorResData = piece.prefab ? prefabResData(piece.name, piece.prefab) : spriteResData(piece);
      const placement = placementOf(piece, positionOf(group));
      this.mapJsonData.actors.push({ category, id: '', zIndex: this.bgZIndex, ...placement, actorResData });
    }
  }

  private readPathPoints(group: NodeData): void {
    const { pathPoints } = this.mapJsonData;
    for (const point of activeChildren(group)) {
      const { name } = point;
      // Looks only at own keys, so a point named like an inherited member, such as "toString",
      // isn't taken for a duplicate.
      if (Object.hasOwn(pathPoints, name)) this.warnings.push(`pathPoints出现重复的节点名 ${name}`);
      else pathPoints[name] = { name, ...positionOf(point) };
    }
  }
}

/** The node is named category, id and any suffix, joined by "_". A rune's id has underscores of its own. */
function actorRecord(node: NodeData): MapActorRecord {
  // "MONSTER_monster4_003" gives the category MONSTER and the id monster4, while "RUNE_rune_red"
  // keeps rune_red. A name without "_" gets an empty id.
  const [category, ...rest] = node.name.split('_');
  const id = category === ACTOR_CATEGORY.RUNE ? rest.join('_') : (rest[0] ?? '');
  // NPCs of one category share one resource name, whatever their ids.
  const name = category.includes('NPC') ? category : node.name;
  return { category, id, ...placementOf(node), actorResData: prefabResData(name, node.prefab ?? '') };
}

function placementOf(node: NodeData, origin?: Point) {
  // Fills in values the saved node lacks: natural scale, no size, and the anchor in the middle.
  const { scaleX = 1, scaleY = 1, width = 0, height = 0, anchorX = 0.5, anchorY = 0.5 } = node;
  return { ...positionOf(node, origin), scaleX, scaleY, width, height, anchorX, anchorY };
}

function spriteResData(node: NodeData): ActorResData {
  const components = propertiesOf(node, 'Sprite').map(properties => {
    // The saved path names the sprite frame inside a picture; without that ending it is the
    // picture's own url. A sprite without a frame makes the parse throw.
    const url = v.parse(SpriteSchema, properties).spriteFrame.path.replace('/spriteFrame', '');
    return { type: ACTOR_COMPONENT_TYPE.SPRITE, data: { url } } as const;
  });
  return { name: node.name, prefabUrl: '', components };
}

/** Every polygon collider is an obstacle, wherever it hangs. Only its own node's position moves it. */
function outlinesBelow(node: NodeData): Outline[] {
  const own = propertiesOf(node, 'PolygonCollider2D').map(properties => {
    const { points, offset } = v.parse(OutlineSchema, properties);
    // With the node at x 100, an offset of 5 and a point at 10, the corner lies at 115. The
    // positions of parent nodes aren't added, nor is any scale or rotation.
    const origin = positionOf(node, offset);
    return points.map(point => positionOf(point, origin));
  });
  return [...own, ...activeChildren(node).flatMap(outlinesBelow)];
}

/**
 * A node saved without components yields an empty list, so callers can map over the result
 * directly.
 */
const propertiesOf = ({ components = [] }: NodeData, type: string) =>
  components.filter(component => component.type === type).map(component => component.properties);
