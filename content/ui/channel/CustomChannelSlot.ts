/*
 * Shows a centred title, which may run over several lines, on a plain block of the usual entry
 * size.
 */
import { graph, text, widget } from '../kit/objects';
import { ENTRY_SIZE } from '../kit/slots';
import { outlined } from '../kit/style';

export default widget({ kind: 'label', size: ENTRY_SIZE, opaque: false }, [
  graph('CC_graphBg', { fill: true, color: '#FF00007F' }),
  text('title', '', { ...outlined(16), fill: 2, singleLine: false, align: 'center' }),
]);
