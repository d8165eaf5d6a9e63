import { type Child, group, image } from '../kit/objects';

export const SHELF_HEIGHT = 244;

export const picture = (name: string) => `ui://shop/${name}`;

/** A board with three places, which spread with its width. `fill` gives what stands in place 1, 2 or 3. */
export const shelf = (fill: (place: number) => Child): Child => [
  image('', picture('shelf'), { fill: true }),
  [1, 2, 3].map(place => ({
    ...group('', { size: [220, SHELF_HEIGHT], centerX: 0, top: 0 }, [
      image('', picture('arch'), { centerX: 0, top: 16 }),
      fill(place),
    ]),
    from: [(2 * place - 1) / 6, 0],
  })),
];

/** Something that keeps an empty place company. */
export const ornament = (name: string) => image('', picture(name), { centerX: 0, bottom: 97 });
