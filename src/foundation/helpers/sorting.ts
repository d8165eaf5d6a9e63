import { isPresent } from './data';

/** A field to sort by; with `-` in front, from high to low. */
type SortField<Item> = (keyof Item & string) | `-${keyof Item & string}` | '' | '-';

export interface Tile {
  x: number;
  y: number;
  right: number;
  top: number;
  _id?: number;
}

/** A stable sort of a copy by number or boolean fields. The first field that differs decides. */
export function sortArrayByField<Item extends object>(
  list: readonly Item[],
  fields: SortField<Item> | readonly SortField<Item>[],
): Item[] {
  const orders = (typeof fields === 'string' ? [fields] : fields)
    .map(field => (field.startsWith('-') ? { name: field.slice(1), direction: -1 } : { name: field, direction: 1 }))
    .filter(order => order.name !== '');

  return [...list].sort((first, second) => {
    for (const { name, direction } of orders) {
      const value: unknown = Reflect.get(first, name);
      const difference = Number(value) - Number(Reflect.get(second, name));
      if (isPresent(value) && difference) return difference * direction;
    }
    return 0;
  });
}

/** Sorts in place by swapping neighbours, which also serves a comparison that is no total order. */
export function bubbleSort<Item>(list: Item[], compare: (first: Item, second: Item) => number): Item[] {
  for (let end = list.length - 1; end > 0; end--) {
    for (let index = 0; index < end; index++) {
      if (compare(list[index], list[index + 1]) > 0) [list[index], list[index + 1]] = [list[index + 1], list[index]];
    }
  }
  return list;
}

/** A drawing order for overlapping rectangles. */
export function orderTiles<Item extends Tile>(tiles: readonly Item[]): Item[] {
  const order: Item[] = [];
  const placeOf = (tile: Item) => (order.includes(tile) ? order.indexOf(tile) : order.push(tile) - 1);

  for (const tile of tiles) {
    for (const other of tiles) {
      if (other === tile || other.right <= tile.x || other.top <= tile.y) continue;
      const place = placeOf(tile);
      const otherPlace = placeOf(other);
      if (otherPlace < place) order.splice(otherPlace, 0, ...order.splice(place, 1));
    }
  }
  return [...new Set([...order, ...tiles])];
}

/** As `orderTiles`, and leaves each tile's place in the input on it as `_id`. */
export function sortTiles<Item extends Tile>(tiles: readonly Item[]): Item[] {
  for (const [index, tile] of tiles.entries()) tile._id = index;
  return orderTiles(tiles);
}
