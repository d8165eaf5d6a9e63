// Which maps the game has, on which layouts, and who stands on them.
import { REALMS } from '../tables/rules/realms';
import { MODULES, type Region, type StageModule } from '../tables/rules/road';
import { type Layout, type Pair, pointOf, type ViewBoxOf } from './Layout';
import { castOf, type Monster } from './placing/formation';
import { type Population, populate } from './placing/populate';

export interface GameMap {
  /** The prefab is `game/map/<name>`, the stage map file `cfg/stages/<name>`. */
  name: string;
  /** The name of its files in `layouts/` and `grounds/`. */
  layout: string;
  populate(layout: Layout, viewBoxOf: ViewBoxOf): Population & { points?: Record<string, Pair> };
}

/** The five maps of each region, in the order they are walked. The other regions repaint four of the forest's. */
const ROADS: Record<Region['theme'], string[]> = {
  forest: ['village', 'teahouse', 'bridge', 'maze', 'terraces'],
  swamp: ['ford', 'teahouse', 'maze', 'terraces', 'opera'],
  snow: ['village', 'teahouse', 'maze', 'terraces', 'lake'],
  fire: ['village', 'teahouse', 'maze', 'terraces', 'hotpot'],
  undead: ['village', 'teahouse', 'maze', 'terraces', 'ferry'],
};

function roadMap(module: StageModule): GameMap {
  const { theme } = module.region;
  // The stage of the toads' opera is no place for the crab.
  const road = module.boss === 'boss-crab' ? 'ford' : ROADS[theme][module.map - 1];
  return {
    name: `Map${module.id}`,
    layout: `${theme}-${road}`,
    populate: (layout, viewBoxOf) => populate(layout, module, viewBoxOf),
  };
}

/** Outside the road a map's monsters never appear: a battle copies them by id when it spawns one. */
const template = (id: string, figure: string): Monster => ({ id, figure, ...pointOf([0, 0]), facing: 1 });

const trainingTemplates = () => [
  ...['s', 'st', 't', 'h', 'e', 'b'].map(group => template(...castOf(group[0], group, MODULES[0]))),
  template('realmThrower', REALMS[0].cast.realmThrower),
];

const realmTemplates = () =>
  [...new Set(REALMS.flatMap(realm => Object.values(realm.cast)))].map(figure => template(figure, figure));

export const MAPS: readonly GameMap[] = [
  ...MODULES.map(roadMap),
  { name: 'MapPlayer', layout: 'arena', populate: () => ({ monsters: [], chests: [] }) },
  { name: 'MapTest', layout: 'training', populate: () => ({ monsters: trainingTemplates(), chests: [] }) },
  {
    name: 'MapRealm',
    layout: 'realm',
    populate: layout => ({
      monsters: realmTemplates(),
      chests: [],
      points: Object.fromEntries(layout.monsters.map((place, index) => [`monsterPos${index + 1}`, place])),
    }),
  },
];
