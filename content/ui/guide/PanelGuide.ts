/*
 * Provides the pieces a guide step can be put together from: dark and light masks, each with and
 * without a hole, a frame for the hole, a tip with a speaking spirit, and a finger that taps or
 * drags. The masks come first so that the rest lies over them. The tapping finger and its rings
 * are separate loops that agree only through their shared length and the moment of the strike.
 */
import { frame } from '../kit/frames';
import { blink, entrance, fadeIn, float, glide, loop, popIn } from '../kit/motion';
import { component, graph, group, image, panel, richText } from '../kit/objects';
import { color, prose } from '../kit/style';

/**
 * The two digits appended to the colour are its opacity in hex: 73 is 115 of 255, about 45
 * percent.
 */
const BLACK = `${color.dim}73`;
const WHITE = `${color.paper}99`;
/**
 * Length of one round for both the hand and the rings. If theirs differed, the rings would drift
 * away from the strike.
 */
const TAP_SECONDS = 1;

/**
 * With a hole name, the mask gets a shape of that name and is told to use it as its hole; without
 * one, it is a plain sheet.
 */
const mask = (name: string, tone: string, hole?: string) =>
  component(name, { fill: true, hole, motion: entrance(fadeIn(0, 0.25)) }, [
    graph('', { fill: true, color: tone }),
    hole !== undefined && graph(hole, { size: 100, radius: 20, anchor: true, color: tone }),
  ]);

/** The hand draws back along its finger and strikes; rings spread from where it lands. */
const hand = loop([...glide({ dy: 0 }, { dy: 14 }, 0.3), [0.42, { dy: 0 }, 'quadIn'], [TAP_SECONDS, { dy: 0 }]]);

/**
 * The key just before `start` holds the ring invisible; without it the ring would fade in slowly
 * from 0. A ring takes 0.4, so `start` may be at most 0.6: the second begins at 0.56 and is gone
 * at 0.96.
 */
const ring = (start: number) =>
  image('', 'ui://guide/ring', {
    centerX: 0,
    centerY: 0,
    motion: loop([
      [0, { alpha: 0 }],
      [start - 0.01, { alpha: 0 }],
      ...glide({ scale: 0.2, alpha: 0.9 }, { scale: 0.6, alpha: 0 }, 0.4, start),
      [TAP_SECONDS, { alpha: 0 }],
    ]),
  });

/**
 * For pieces that lie over the thing to be tapped and must let the touch through.
 */
const untouchable = { anchor: true, touchable: false };

/**
 * The first ring starts at 0.42, the moment the hand strikes. The tip grows with its text: 44
 * above, at least 72 of text and 28 below give the 144 it starts with.
 */
export default panel({ opaque: false, controllers: { cc_ctrlGuideType: ['talk', 'click', 'drag'] } }, [
  mask('cc_maskBlack', BLACK),
  mask('cc_maskWhite', WHITE),
  mask('cc_maskBlackHole', BLACK, 'cc_graphBlackHole'),
  mask('cc_maskWhiteHole', WHITE, 'cc_graphWhiteHole'),
  image('cc_holeFrame', 'ui://guide/frame', { ...untouchable, size: 100, outset: 11, motion: blink(0.6, 1.2) }),
  component(
    'cc_tip',
    { ...untouchable, size: [464, 144], heightWith: 'cc_textTipContent', motion: entrance(popIn()) },
    [
      frame({ left: 24, right: 0, top: 16, bottom: 0 }),
      image('', 'ui://base/spirit', { width: 144, left: 0, centerY: 4, motion: float() }),
      richText('cc_textTipContent', '', { ...prose(23), bold: true, left: 150, top: 44, width: 290, minHeight: 72 }),
    ],
  ),
  group('cc_fingerClick', { ...untouchable, size: 344, motion: entrance(fadeIn()) }, [
    ring(0.42),
    ring(0.56),
    image('', 'ui://guide/finger', { motion: hand }),
  ]),
  image('cc_fingerDrag', 'ui://guide/finger', untouchable),
]);
