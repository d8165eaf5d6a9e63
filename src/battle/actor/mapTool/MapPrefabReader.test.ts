/*
 * Feeds small handmade prefab trees to the map reader and checks the resulting stage map data: the
 * navigation size, actor names, scenery order, path points and the links of a forked road.
 */
import { expect, test } from 'vitest';
import { ROAD_NODE_TYPE, type RoadSegment } from '@/config/maps/StageMapJson';
import type { NodeData } from '@/engine/prefab/prefabData';
import { MapPrefabReader } from './MapPrefabReader';

/**
 * Wraps the given groups in a root node, since the reader looks for groups directly below the
 * root.
 */
const read = (...children: NodeData[]) => new MapPrefabReader({ name: 'Map', children });

// In the second case the width is 2424.151 + 2 * 1775.1105 = 5974.372, rounded up to 6000, and the
// height is 3454.907 + 2 * 1072.918 = 5600.743, rounded up to 5700.
test.each([
  [{ width: 960, height: 1680 }, [1000, 1700]],
  [{ width: 2424.151, height: 3454.907, x: -1775.1105, y: 1072.918 }, [6000, 5700]],
])('the navigation rectangle lies around the map area %o', (area, [width, height]) => {
  expect(read({ name: 'mapArea', ...area }).navigationSize).toEqual({ width, height });
});

// The suffix 003 is dropped from the monster's id, the rune keeps its whole rest, and the NPC's
// resource name shrinks to its category.
test('actors take category and id from their names, and what is switched off is left out', () => {
  const names = ['MONSTER_monster4_003', 'RUNE_rune_red', 'GuideNPC_1'];
  const children = [...names.map(name => ({ name, prefab: 'game/x' })), { name: 'BOSS_boss', active: false }];
  const { actors } = read({ name: 'actors', children }).mapJsonData;
  expect(actors.map(({ category, id, zIndex, actorResData }) => [category, id, zIndex, actorResData.name])).toEqual([
    ['MONSTER', 'monster4', undefined, 'MONSTER_monster4_003'],
    ['RUNE', 'rune_red', undefined, 'RUNE_rune_red'],
    ['GuideNPC', '1', undefined, 'GuideNPC'],
  ]);
});

// The numbers 1 and 2 run on from one group to the next. Group positions are added, so the pine
// stands at 10 + 1 = 11 and the pond at 20 + 2 = 22. The picture's url loses its "/spriteFrame"
// ending.
test('scenery is numbered across its groups and moved by them', () => {
  const picture = { type: 'Sprite', properties: { spriteFrame: { $: 'resource', path: 'art/x/pine/spriteFrame' } } };
  const { actors } = read(
    { name: 'decorate', x: 10, children: [{ name: 'pine', x: 1, components: [picture] }] },
    { name: 'background_dec', y: 20, children: [{ name: 'pond', y: 2, prefab: 'game/pond' }] },
  ).mapJsonData;
  expect(actors).toMatchObject([
    {
      category: 'DECORATE',
      zIndex: 1,
      x: 11,
      y: 0,
      actorResData: { prefabUrl: '', components: [{ type: 1, data: { url: 'art/x/pine' } }] },
    },
    { category: 'BACKGROUND', zIndex: 2, x: 0, y: 22, actorResData: { prefabUrl: 'game/pond', components: [] } },
  ]);
});

test('of two path points with one name the first stands', () => {
  const reader = read({ name: 'pathPoints', children: [1, 2].map(x => ({ name: 'a', x })) });
  expect(reader.mapJsonData.pathPoints).toEqual({ a: { name: 'a', x: 1, y: 0 } });
  expect(reader.warnings).toEqual(['pathPoints出现重复的节点名 a']);
});

test('branches leave their fork and lead to the point after it', () => {
  const branch = { name: 'branch', x: 999, children: [1, 2].map(x => ({ name: 'roadPoint', x })) };
  const fork = { name: 'roadFork', x: 100, children: [branch, branch] };
  const { roadPath } = read({
    name: 'roadPath',
    children: [fork, { name: 'note' }, { name: 'roadPoint', x: 7 }],
  }).mapJsonData;
  // Writes each element as last<uid>next@x, and a fork's branches directly after the fork itself.
  const links = ({ elements }: RoadSegment): string[] =>
    elements.flatMap(element => [
      `${element.lastUid}<${element.uid}>${element.nextUid}@${element.pos.x}`,
      ...(element.type === ROAD_NODE_TYPE.road_fork ? element.roadSegment.flatMap(links) : []),
    ]);
  // The fork takes uids 1 and 2, both at x 100. Each branch starts from 2 and ends towards 7, the
  // road point after the fork; the note gets no uid. Branch points are offset from the fork, 100 +
  // 1 = 101, and the branch's own 999 is ignored. A 0 marks the road's open ends.
  expect(roadPath && links(roadPath).join(' ')).toBe(
    '0<1>2@100 1<2>7@100 2<3>4@101 3<4>7@102 2<5>6@101 5<6>7@102 2<7>0@7',
  );
});
