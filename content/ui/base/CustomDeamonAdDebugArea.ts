import { fadeIn, transition } from '../kit/motion';
import { graph, text, widget } from '../kit/objects';
import { color, prose } from '../kit/style';

// It is placed by the middle of its lower edge.
export default widget(
  { size: [600, 120], pivot: [0.5, 1], anchor: true, transitions: [transition('CC_transIn', { '': fadeIn() })] },
  [
    graph('', { fill: true, color: `${color.dim}CC` }),
    text('CC_labelInfo', '', { ...prose(22, color.cream), fill: 12, align: 'center' }),
  ],
);
