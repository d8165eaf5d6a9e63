import { distance, type Point } from '@/battle/actor/Point';
import { range } from '../../tables/rules/numbers';
import type { StageModule } from '../../tables/rules/road';
import type { Land } from './Land';
import { beside, type Spot } from './Lane';

export interface Monster extends Point {
  /** Its id in `monster_db`. */
  id: string;
  /** Its prefab under `game/monster/`. */
  figure: string;
  /** 1 to the right, -1 to the left. */
  facing: number;
}

/** How far beyond the road point each kind stands: small ones in front, throwers at the back. */
const RANK: Record<string, number> = { s: -40, h: 10, e: 10, b: 40, t: 80 };
const SHOULDER_GAP = 80;
/** What a monster keeps free between itself and an obstacle, and between itself and the next one. */
const FOOT_ROOM = 14;
const ELBOW_ROOM = 55;
/** Nobody stands farther from the group's road point. */
const REACH = 100;
const GRID = range(-10, 10).map(step => step * 10);

/** Who a letter of a group is in a module. */
export function castOf(
  letter: string,
  group: string,
  { region, elite, boss }: StageModule,
): [id: string, figure: string] {
  if (letter === 't') return ['thrower', region.thrower];
  if (letter === 'h') return ['heavy', region.heavy];
  if (letter === 'e') return ['elite', `${elite}-elite`];
  if (letter === 'b') return ['boss', boss];
  return /[tb]/.test(group) ? ['swarm', region.swarm] : ['small', region.small];
}

/** Sets a group across the road at a spot, facing the hero as he comes. Where it is narrow, each takes the nearest room. */
export function formation(group: string, spot: Spot, land: Land, module: StageModule): Monster[] {
  const small = [...group].filter(letter => letter === 's');
  const large = [...group].filter(letter => !'st'.includes(letter));
  const front = [...small.slice(0, 1), ...large, ...small.slice(1)];
  const back = [...group].filter(letter => letter === 't');

  const places = GRID.flatMap(ahead => GRID.map(left => beside(spot, ahead, left)));
  let vacant = places.filter(place => distance(place, spot) < REACH);
  return [front, back].flatMap(row =>
    row.map((letter, index) => {
      const wished = beside(spot, RANK[letter], (index - (row.length - 1) / 2) * SHOULDER_GAP);
      vacant.sort((a, b) => distance(a, wished) - distance(b, wished));
      const taken = vacant.find(place => land.isFree(place, FOOT_ROOM) && !land.isHidden(place));
      if (!taken) throw new Error(`there is no room for the group ${group} at ${spot.x}, ${spot.y}`);

      vacant = vacant.filter(place => distance(place, taken) >= ELBOW_ROOM);
      const [id, figure] = castOf(letter, group, module);
      return { id, figure, ...taken, facing: spot.heading.x > 0 ? -1 : 1 };
    }),
  );
}
