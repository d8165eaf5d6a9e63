import { frame } from '../kit/frames';
import { entrance, fadeIn, float, glide, loop, popIn, pulse } from '../kit/motion';
import { component, graph, group, image, panel, richText } from '../kit/objects';
import { color, prose } from '../kit/style';

const BLACK = `${color.dim}A6`;
const WHITE = `${color.paper}99`;
const TAP_SECONDS = 1;

const mask = (name: string, tone: string, hole?: string) =>
  component(name, { fill: true, hole }, [
    graph('', { fill: true, color: tone }),
    hole !== undefined && graph(hole, { size: 100, radius: 20, anchor: true, color: tone }),
  ]);

/** The hand draws back along its finger and strikes; rings spread from where it lands. */
const hand = loop([
  ...glide({ dx: 0, dy: 0 }, { dx: 9, dy: -11 }, 0.3),
  [0.42, { dx: 0, dy: 0 }, 'quadIn'],
  [TAP_SECONDS, { dx: 0, dy: 0 }],
]);

const ring = (start: number) =>
  image('', 'ui://guide/ring', {
    centerX: 0,
    centerY: 0,
    motion: loop([
      [0, { alpha: 0 }],
      [start - 0.01, { alpha: 0 }],
      ...glide({ scale: 0.4, alpha: 0.9 }, { scale: 1, alpha: 0 }, 0.4, start),
      [TAP_SECONDS, { alpha: 0 }],
    ]),
  });

const untouchable = { anchor: true, touchable: false };

export default panel({ opaque: false, controllers: { cc_ctrlGuideType: ['talk', 'click', 'drag'] } }, [
  mask('cc_maskBlack', BLACK),
  mask('cc_maskWhite', WHITE),
  mask('cc_maskBlackHole', BLACK, 'cc_graphBlackHole'),
  mask('cc_maskWhiteHole', WHITE, 'cc_graphWhiteHole'),
  image('cc_holeFrame', 'ui://guide/frame', { ...untouchable, size: 100, outset: 11, motion: pulse(1.03) }),
  component(
    'cc_tip',
    { ...untouchable, size: [440, 128], heightWith: 'cc_textTipContent', motion: entrance(popIn()) },
    [
      frame({ fill: true }),
      image('', 'ui://base/spirit', { width: 144, left: -24, centerY: -4, motion: float() }),
      richText('cc_textTipContent', '', { ...prose(23), bold: true, left: 126, top: 28, width: 290, minHeight: 72 }),
    ],
  ),
  group('cc_fingerClick', { ...untouchable, size: 344, motion: entrance(fadeIn()) }, [
    ring(0.42),
    ring(0.56),
    image('', 'ui://guide/finger', { motion: hand }),
  ]),
  image('cc_fingerDrag', 'ui://guide/finger', untouchable),
]);
