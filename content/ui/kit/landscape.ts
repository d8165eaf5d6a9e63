import { drift } from './motion';
import { type Child, graph, image } from './objects';

/** Far enough for the tallest and the widest screen. */
const BEYOND = 500;

interface Landscape {
  /** The package that holds the pictures "sky" and "land". */
  folder: string;
  zenith: string;
  ground: string;
  landTop: number;
  cloudColor: string;
  clouds: [centerX: number, top: number][];
}

/** The backdrop of a main page: sky, what stands in it, drifting clouds, and the land. */
export const landscape = (
  { folder, zenith, ground, landTop, cloudColor, clouds }: Landscape,
  inSky: Child = [],
): Child => [
  graph('', { left: 0, right: 0, top: -BEYOND, height: BEYOND + 2, color: zenith }),
  image('', `ui://${folder}/sky`, { left: 0, right: 0, top: 0, height: 680, fit: 'stretch' }),
  inSky,
  clouds.map(([centerX, top], index) =>
    image('', 'ui://mainPlayer/cloud', {
      centerX,
      top,
      color: cloudColor,
      motion: drift(index % 2 ? -40 : 40, 16 + 3 * index),
    }),
  ),
  graph('', { left: 0, right: 0, top: landTop + 380, bottom: -2 * BEYOND, color: ground }),
  image('', `ui://${folder}/land`, { centerX: 0, top: landTop }),
];
