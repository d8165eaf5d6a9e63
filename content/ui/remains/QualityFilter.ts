/*
 * Builds one row of the quality filter, with a thin line that parts it from the row above.
 */
import { graph, text, widget } from '../kit/objects';
import { color, outlined } from '../kit/style';

export default widget({ kind: 'button', size: [250, 52] }, [
  graph('', { left: 16, right: 16, top: -2, height: 2, color: color.lacquerLight }),
  text('title', '', { ...outlined(25), left: 20, centerY: 0 }),
]);
