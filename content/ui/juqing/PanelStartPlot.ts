/*
 * Stacks the scenes of the opening story on a single page, where the transitions made by turnTo
 * show them in turn.
 */
import { graph, group, image, panel } from '../kit/objects';
import { color } from '../kit/style';
import { art, caption, diamond, framed, MARGINS, overflowing, turnTo } from './book';
import { SCENES } from './scenes';

/**
 * Frame and border lie over the pictures but under the overflow. Clipping hides the part of a
 * scene still beyond the edge while it slides in.
 */
export default panel({ clip: true, transitions: SCENES.map(turnTo) }, [
  graph('', { fill: true, color: color.paper }),
  group('', { fill: [...MARGINS], clip: true }, SCENES.map(framed)),
  image('', art('frame'), { fill: [...MARGINS], outset: 12 }),
  image('', art('border'), { fill: 6 }),
  SCENES.map(overflowing),
  SCENES.map(caption),
  SCENES.map((_, index) => diamond(index, SCENES.length)),
]);
