/*
 * Turns each entry of `MAPS` into a map prefab and a stage file with its navigation mesh.
 * `shipMaps` handles the maps one after another; the first on a layout also ships that layout's
 * ground through `shipLayout`, and later ones reuse it. The prefab comes first, because the reader
 * takes from it the actors and outlines that the stage file and the mesh are made of.
 */
import type { GroundData, GroundLayer } from '@/battle/actor/ground/GroundData';
import { MapPrefabReader } from '@/battle/actor/mapTool/MapPrefabReader';
import { MeshGeneration } from '@/battle/actor/mapTool/mesh/MeshGeneration';
import type { NavigationData } from '@/config/maps/StageMapJson';
import type { Layout, ViewBoxOf } from '../../content/maps/Layout';
import { groundPath, groundPrefab, groundPrefabPath, mapPrefab } from '../../content/maps/mapPrefab';
import { type GameMap, MAPS } from '../../content/maps/maps';
import { danglingNames, mapReferences } from '../../content/tables/rules/references';
import { Drawing } from './Drawing';
import { readJson } from './files';
import type { Output } from './Output';
import { referencesIn } from './references';

const FOLDER = 'content/maps';

/** Remembers what `make` answered for each key. */
function once<Made>(): (key: string, make: () => Made) => Made {
  const known = new Map<string, Made>();
  return (key, make) => {
    // If `make` throws, nothing is remembered, so the next map with the same key tries again.
    const made = known.get(key) ?? make();
    known.set(key, made);
    return made;
  };
}

export async function shipMaps(output: Output): Promise<void> {
  // The maps on one layout share its ground, its props and its mesh.
  const layouts = once<Layout>();
  const drawings = once<Drawing>();
  const meshes = once<NavigationData>();
  const viewBoxOf: ViewBoxOf = path => {
    const { left, top, width, height } = drawings(path, () => new Drawing(`content/${path}.svg`));
    return [left, top, width, height];
  };

  function shipMap(map: GameMap): void {
    const layout = layouts(map.layout, () => shipLayout(output, map.layout));
    const prefab = mapPrefab(map, layout, viewBoxOf);
    output.json(`game/map/${map.name}`, 'prefab', prefab, output.refer(`${FOLDER}/maps.ts`, prefab));

    const { mapJsonData, navigationSize, outlines, warnings } = new MapPrefabReader(prefab);
    for (const warning of warnings) output.problem(`${map.name}: ${warning}`);
    // The mesh is made from the size and outlines of the first map on a layout and then serves the
    // others. Whatever changes either of these therefore has to belong to the layout, not to a
    // single map.
    const navigation = meshes(
      map.layout,
      () => new MeshGeneration(map.name, navigationSize, outlines).finish().navigation,
    );
    // The scenery loads with the file, so that none of it appears after the battle has begun.
    const scenery = mapJsonData.actors.filter(actor => actor.zIndex !== undefined);
    const [path, mapFile] = [`cfg/stages/${map.name}`, { ...mapJsonData, navigation }];
    output.json(path, 'json', mapFile, referencesIn(scenery));
    for (const line of danglingNames(mapReferences(path, mapFile))) output.problem(line);
  }

  // Each map has its own attempt, and the maps share what `once` remembers.
  for (const map of MAPS) await output.attempt(map.name, () => shipMap(map));
}

function shipLayout(output: Output, name: string): Layout {
  const layout = readJson<Layout>(`${FOLDER}/layouts/${name}.json`);
  // The layout's theme picks one palette from the common file, and the shapes are the same for
  // every layout; only the layers are its own.
  const ground: GroundData = {
    palette: readJson<Record<string, GroundData['palette']>>(`${FOLDER}/palettes.json`)[layout.theme],
    shapes: readJson(`${FOLDER}/shapes.json`),
    layers: readJson<GroundLayer[]>(`${FOLDER}/grounds/${name}.json`),
  };
  output.json(groundPath(name), 'json', ground);
  // The prefab lists the ground data among its needs.
  output.json(groundPrefabPath(name), 'prefab', groundPrefab(name, layout), [groundPath(name)]);
  return layout;
}
