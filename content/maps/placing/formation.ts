import type { Point } from '@/battle/actor/Point';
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
const RANK: Record<string, number> = { s: -35, h: 10, e: 10, b: 40, t: 80 };
const SHOULDER_GAP = 85;
const FOOT_ROOM = 16;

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

/** Sets a group across the road at a spot, facing the hero as he comes. On a narrow road it closes ranks. */
export function formation(group: string, spot: Spot, land: Land, module: StageModule): Monster[] {
  const small = [...group].filter(letter => letter === 's');
  const large = [...group].filter(letter => !'st'.includes(letter));
  const front = [...small.slice(0, 1), ...large, ...small.slice(1)];
  const back = [...group].filter(letter => letter === 't');

  return [front, back].flatMap(row =>
    row.map((letter, index) => {
      const left = (index - (row.length - 1) / 2) * SHOULDER_GAP;
      const places = [1, 0.8, 0.6, 0.4].map(share => beside(spot, RANK[letter] * share, left * share));
      const { x, y } = places.find(place => land.isFree(place, FOOT_ROOM)) ?? spot;
      const [id, figure] = castOf(letter, group, module);
      return { id, figure, x, y, facing: spot.heading.x > 0 ? -1 : 1 };
    }),
  );
}
