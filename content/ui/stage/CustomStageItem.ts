/*
 * Draws one stage on the trail: a stop on the left and a card on the right. Four flags, for
 * locked, selected, won and with an added function, decide which stop, card and hint are seen.
 */
import { card } from '../kit/frames';
import { entrance, fadeIn, glide } from '../kit/motion';
import { FLAG, graph, group, image, text, widget } from '../kit/objects';
import { color, outlined, prose } from '../kit/style';

/**
 * Its middle is at 50, level with the stop.
 */
const PLATE = { left: 87, right: 19, top: 6, height: 88 };
const STOP = { midX: 47, midY: 50 };
const selected = { CC_bSelect: true };

/**
 * An unlocked row shows exactly one stop: the pin if selected, otherwise won or next. The veil
 * over a locked card comes after the name so that it dims it too; the added 40 is the alpha in
 * hex, about a quarter, so `color.paper` must be a six-digit colour.
 */
export default widget(
  { size: [662, 100], controllers: { CC_bLock: FLAG, CC_bSelect: FLAG, CC_bHaveFunc: FLAG, bWon: FLAG } },
  [
    image('', 'ui://stage/trail', {
      ...STOP,
      color: color.red,
      pages: { CC_bLock: { true: { color: color.paperLine } } },
    }),
    card(PLATE),
    card({ ...PLATE, chosen: true, show: selected, motion: entrance(fadeIn(0, 0.1)) }),
    image('', 'ui://stage/hills', {
      right: 22,
      bottom: 12,
      color: '#F2DFB6',
      pages: { CC_bSelect: { true: { color: '#FFD97A' } } },
    }),
    text('CC_labelName', '', { ...outlined(29), left: 111, midY: 48 }),
    group('', { size: [112, 32], right: 34, midY: 48, show: { CC_bHaveFunc: true } }, [
      image('', 'ui://stage/rise'),
      text('', '掉落提升', { ...prose(18, '#2C7F5C'), bold: true, left: 36, centerY: 0 }),
    ]),
    graph('', { ...PLATE, radius: 12, color: `${color.paper}40`, show: { CC_bLock: true } }),
    image('', 'ui://stage/stop-locked', { ...STOP, show: { CC_bLock: true } }),
    image('', 'ui://stage/stop-won', { ...STOP, show: { bWon: true, CC_bSelect: false } }),
    image('', 'ui://stage/stop-next', { ...STOP, show: { CC_bLock: false, bWon: false, CC_bSelect: false } }),
    image('', 'ui://stage/pin', { ...STOP, show: selected, motion: entrance(glide({ dy: -24 }, { dy: 0 }, 0.2)) }),
  ],
);
