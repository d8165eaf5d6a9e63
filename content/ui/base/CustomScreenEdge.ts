import { graph, group, image, widget } from '../kit/objects';
import type { Options } from '../kit/options';
import { color } from '../kit/style';

type Side = 'Left' | 'Right' | 'Top' | 'Bottom';

const LINE = 3;

/** One side starts without thickness, and takes half of what the screen has more than the content. */
function border(side: Side) {
  const isUpright = side === 'Left' || side === 'Right';
  const measure = isUpright ? 'width' : 'height';
  const along: Options = isUpright ? { top: 0, bottom: 0 } : { left: 0, right: 0 };
  const inner = { Left: 'right', Right: 'left', Top: 'bottom', Bottom: 'top' }[side];
  const relations: Options['relations'] = [
    { follows: measure, moves: measure, factor: 0.5 },
    { target: 'cc_nodeContent', follows: measure, moves: measure, factor: -0.5 },
  ];
  return group('', { ...along, [side.toLowerCase()]: 0, [measure]: 0, clip: true, relations }, [
    // It only takes the touches: a colour would be filled in vain, under the tiles.
    graph(`cc_node${side}`, { fill: true, color: color.clear, touchable: true }),
    image('', 'ui://base/edge-tile', { fill: true, fit: 'tile' }),
    graph('', { ...along, [inner]: 0, [measure]: LINE, color: color.gold }),
  ]);
}

export default widget({ size: [720, 1280], opaque: false }, [
  graph('cc_nodeContent', { size: [720, 1280], centerX: 0, centerY: 0, color: color.clear, touchable: false }),
  border('Top'),
  border('Bottom'),
  border('Left'),
  border('Right'),
]);
