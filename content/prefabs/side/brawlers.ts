// The heroes and soldiers of the side game. One unit of the arena is two of the screen's.
import type { NodeData } from '@/engine/prefab/prefabData';
import soldiers from '../../tables/secondary_game_follow_soldier_db';
import heroLevels from '../../tables/secondary_game_role_level_db';
import { component, componentRef, label, node, nodeRef, type Prefabs, skeleton, sprite } from '../kit';

/**
 * Arena units for one screen pixel. Parts laid out in pixels get this as their scale, so a text of
 * size 30 stands 15 units high.
 */
const PIXEL = 0.5;
const HERO_SCALE = 0.35 * PIXEL;
const SOLDIER_SCALE = 0.32 * PIXEL;

/** Degrees from the heading and distance of each slot: two ahead, then two rows behind. */
// biome-ignore format: a table
const SLOTS = [
  [36, 54], [-36, 54],
  [100, 50], [140, 50], [180, 50], [220, 50], [260, 50],
  [128, 88], [154, 88], [180, 88], [206, 88], [232, 88],
];

/** Pixels by which tall ears lift the bar and the name. */
const EAR_HEIGHTS: Record<string, number> = {
  'rival-rabbit': 26,
  'rival-deer': 22,
  'rival-dragon': 14,
  'rival-cat': 12,
  'rival-fish': 8,
};

const art = (name: string) => `art/melee/${name}`;

const words = (fontSize: number, color = '#FFF8E4') =>
  label('', { fontSize, color, align: 'center', verticalAlign: 'middle', outlineWidth: 2.5, outlineColor: '#2A1B3D' });

/** Asleep until the game plays one of the file's effects on it. */
const holder = (name: string, file: string, options: Parameters<typeof node>[1]) =>
  node(name, { active: false, ...options }, [skeleton(`effects/${file}`)]);

/**
 * The list is spread directly under the root, because the components refer to both nodes by bare
 * name. The effect plays at half the height and the damage number stands at the full height, with
 * the scale on an inner label so that the outer node stays unscaled.
 */
const hitParts = (height: number) => [
  holder('effHitHolder', 'hit', { y: height / 2, scale: 0.35 }),
  node('hurtNumNode', { y: height, active: false }, [node('label', { scale: PIXEL }, [words(30, '#FFFFFF')])]),
];

/** `path` is the bar's own path from the root of its prefab. */
function bar(path: string, look: 'hero' | 'soldier', side: 'own' | 'foe', options: Parameters<typeof node>[1]) {
  // These are pixels: a hero's bar gets its scale from `overhead` around it, a soldier's from
  // `options`. The fill is 6 smaller each way, so 88 by 16 leaves 82 by 10 inside a rim of 3.
  const [width, height] = look === 'hero' ? [88, 16] : [38, 10];
  // The node is named by the last step of the path, `progressHP` for `overhead/progressHP`, while
  // the reference to the fill needs the whole path.
  return node(path.split('/').at(-1) ?? path, { width, height, ...options }, [
    sprite(art(`bar-${look}`)),
    component('ProgressBar', { barSprite: componentRef(`${path}/fill`, 'Sprite') }),
    node('fill', { width: width - 6, height: height - 6 }, [sprite(art(`bar-${side}`))]),
  ]);
}

/**
 * Each name serves as both the component's property and the node's path, so it fits only nodes
 * directly under the root.
 */
const nodeRefs = (...names: string[]) => Object.fromEntries(names.map(name => [name, nodeRef(name)]));

/**
 * The heading is along positive x: [36, 54] lands at x 44, y 32, and [180, 50] straight behind at
 * x -50. The node's name is its index, by which the hero's `soldierHolderArr` finds it, so the
 * order of the table is the order of the slots.
 */
function slot([degrees, distance]: number[], index: number): NodeData {
  const radians = (degrees * Math.PI) / 180;
  return node(`${index}`, { x: Math.round(Math.cos(radians) * distance), y: Math.round(Math.sin(radians) * distance) });
}

/**
 * The paths given to the component must match the nodes built below it. The order of those nodes
 * matters too: the back holder comes before the figure and the front one after it, so that the
 * heavy attack's effects enclose it. The sprint holder sits inside the scaled figure and divides
 * that scale out, which leaves it at PIXEL. The overhead stands at 66 units, or at 79 for the
 * rabbit, whose ears add 26 pixels.
 */
function hero(skin: string): NodeData {
  // The player's figure alone gets the ring, the bar of its own side and the larger golden name.
  const isPlayer = skin === 'hero';
  return node(skin, {}, [
    component('Hero', {
      ...nodeRefs('mainRoleSpineNode', 'soldierPosHolderParent', 'hurtNumNode', 'effHitHolder'),
      ...nodeRefs('effHeavyAtkHolderFront', 'effHeavyAtkHolderBack', 'effUpgradeHolder'),
      effSprintHolder: nodeRef('mainRoleSpineNode/effSprintHolder'),
      soldierHolderArr: SLOTS.map((_, index) => nodeRef(`soldierPosHolderParent/${index}`)),
      progressHP: componentRef('overhead/progressHP', 'ProgressBar'),
      labelHp: componentRef('overhead/labelHp', 'Label'),
      labelName: componentRef('overhead/labelName', 'Label'),
    }),
    ...(isPlayer ? [node('ring', { scale: PIXEL }, [sprite(art('ring'))])] : []),
    holder('effHeavyAtkHolderBack', 'arena', { y: -20 }),
    node('mainRoleSpineNode', { scale: HERO_SCALE }, [
      skeleton('skeletons/brawler', { skin, animation: 'idle' }),
      holder('effSprintHolder', 'arena', { scale: PIXEL / HERO_SCALE, behindParent: true }),
    ]),
    holder('effHeavyAtkHolderFront', 'arena', { y: -20 }),
    holder('effUpgradeHolder', 'arena', { scale: PIXEL }),
    node('soldierPosHolderParent', {}, SLOTS.map(slot)),
    node('overhead', { y: (132 + (EAR_HEIGHTS[skin] ?? 0)) * PIXEL, scale: PIXEL }, [
      bar('overhead/progressHP', 'hero', isPlayer ? 'own' : 'foe', {}),
      node('labelHp', {}, [words(18)]),
      node('labelName', { y: 24 }, [isPlayer ? words(24, '#FFE05A') : words(20)]),
    ]),
    ...hitParts(50),
  ]);
}

function soldier(id: string, isElite: boolean): NodeData {
  // Both bars share this place and start hidden; the component holds a reference to each, one for
  // either side.
  const underFeet = { y: -5, scale: PIXEL, active: false };
  return node(id, {}, [
    component('FollowSoldier', {
      ...nodeRefs('spineNode', 'hurtNumNode', 'effHitHolder', 'effWakeHolder'),
      progressHP: componentRef('progressHP', 'ProgressBar'),
      progressHPEnemy: componentRef('progressHPEnemy', 'ProgressBar'),
    }),
    holder('effWakeHolder', 'arena', { y: 16, scale: PIXEL }),
    node('spineNode', { scale: SOLDIER_SCALE }, [
      skeleton(isElite ? 'skeletons/lantern-elite' : 'skeletons/lantern', { skin: 'free', animation: 'idle' }),
    ]),
    bar('progressHP', 'soldier', 'own', underFeet),
    bar('progressHPEnemy', 'soldier', 'foe', underFeet),
    ...hitParts(isElite ? 40 : 30),
  ]);
}

/**
 * The keys are the tables' own URLs, so the prefabs follow the rows. A hero's skin is what remains
 * of the URL after `prefab/hero/`, and only the first level row of each hero is read for it.
 */
export default Object.fromEntries([
  ...Object.values(heroLevels).map(([{ prefabUrl }]) => [prefabUrl, hero(prefabUrl.replace('prefab/hero/', ''))]),
  ...Object.values(soldiers).map(({ prefabUrl, id, bElite }) => [prefabUrl, soldier(id, bElite)]),
]) satisfies Prefabs;
