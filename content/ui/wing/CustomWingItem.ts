/*
 * Stacks the layers of one wing in a grid, from the mark of selection at the back to the lock and
 * the sign of use in front; the pictures reach 10 beyond the item on every side.
 */
import { group, image, loader, text, widget } from '../kit/objects';
import { type } from '../kit/style';

const layer = (name: string, picture: string) => image(name, `ui://wing/${picture}`, { fill: -10 });

export default widget({ size: [176, 126] }, [
  layer('CC_nodeSelected', 'look-chosen'),
  layer('', 'look'),
  loader('CC_loaderWing', { size: 128, centerX: 0, midY: 62 }),
  layer('CC_nodeLock', 'look-locked'),
  group('CC_nodeUsing', {}, [layer('', 'look-used'), text('', '使用中', { ...type.number, centerX: 0, midY: 109 })]),
]);
