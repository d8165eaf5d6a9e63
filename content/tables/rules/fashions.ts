import type { EQUIPMENT_PART } from '@/config/Const';
import { FINE_QUALITY } from './gear';

export const LOOK_PARTS = ['WEAPON', 'HEADWEAR', 'TOP', 'BOTTOMS', 'BOOTS'] as const;
export type LookPart = (typeof LOOK_PARTS)[number];

export interface Fashion {
  /** Also the name of its icon and its row of `clothing_db`. */
  id: string;
  name: string;
  part: LookPart;
  rig: string;
  quality: number;
  /** Equipment of its part unlocks it from this quality on. Without one, the shop sells it. */
  foundFrom?: number;
}

export const setPieceId = (set: string, part: EQUIPMENT_PART): string => `fashion-${set}-${part.toLowerCase()}`;

function outfit(set: string, quality: number, names: string[], foundFrom?: number): Fashion[] {
  return LOOK_PARTS.map((part, index) => ({
    id: setPieceId(set, part),
    name: names[index],
    part,
    rig: `hero-${set}`,
    quality,
    foundFrom,
  }));
}

function single(piece: string, part: LookPart, quality: number, name: string, foundFrom?: number): Fashion {
  return { id: `fashion-${piece}`, name, part, rig: `${part.toLowerCase()}-${piece}`, quality, foundFrom };
}

/** The wardrobe opens on the first weapon and the tutorial claims it, so that one must be found at once. */
export const FASHIONS: readonly Fashion[] = [
  ...outfit('traveller', 2, ['行路剑', '红发带', '行路衫', '行路裤', '行路靴'], 1),
  ...outfit('plate', 4, ['飞羽剑', '飞羽盔', '飞羽甲', '飞羽裙甲', '飞羽靴'], FINE_QUALITY),
  single('broom', 'WEAPON', 1, '扫院帚'),
  single('nest', 'HEADWEAR', 1, '鸡窝头'),
  single('umbrella', 'WEAPON', 3, '梅雨伞'),
  single('wreath', 'HEADWEAR', 3, '春日花环'),
  single('drumstick', 'WEAPON', 3, '香酥鸡腿'),
  ...outfit('rain', 4, ['刚钓的鱼', '青叶斗笠', '青叶蓑衣', '青叶裤', '青叶鞋']),
  ...outfit('tiger', 5, ['糖葫芦', '虎头帽', '虎头袄', '虎纹裤', '虎头鞋']),
  ...outfit('scholar', 5, ['如椽笔', '玉冠', '鹤氅', '云纹裳', '登云履']),
  single('pot', 'HEADWEAR', 3, '师父的锅', 5),
];

export const SOLD_FASHIONS = FASHIONS.filter(fashion => fashion.foundFrom === undefined);

export const fashionShopId = (fashion: Fashion): string => `cloth_shop${SOLD_FASHIONS.indexOf(fashion) + 1}`;
