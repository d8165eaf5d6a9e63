/*
 * Lays out the announcement dialog, with a whelp that strikes a gong above the frame. Both motions
 * are timed from STRIKE, so the strokes appear with the blow.
 */
import { dialogFrame } from '../kit/frames';
import { entrance, type Key } from '../kit/motion';
import { dialog, image, list } from '../kit/objects';
import { channelSlot } from '../kit/slots';

const STRIKE = 0.6;

/**
 * The whelp leans back until 0.54 and swings forward in the last 0.06.
 */
const swing: Key[] = [
  [0.2, { rotation: 0 }],
  [STRIKE - 0.06, { rotation: -12 }, 'sineOut'],
  [STRIKE, { rotation: 0 }],
];
/**
 * The second zero key holds the strokes hidden until the blow; without it they would fade in from
 * the start.
 */
const ring: Key[] = [
  [0, { alpha: 0 }],
  [STRIKE, { alpha: 0 }],
  [STRIKE + 0.02, { alpha: 1 }],
  [STRIKE + 0.5, { alpha: 0 }],
];

export default dialog({ size: [640, 800], heightWith: 'CC_listItems' }, [
  image('', 'ui://announcement/gong', { at: [286, -205], width: 171 }),
  image('', 'ui://announcement/strokes', { at: [404, -194], alpha: 0, motion: entrance(ring) }),
  image('', 'ui://announcement/whelp', { at: [146, -200], width: 202, pivot: [0.44, 1], motion: entrance(swing) }),
  dialogFrame('公告'),
  list('CC_listItems', {
    item: 'ui://announcement/CustomAnnouncementItem',
    left: 36,
    right: 36,
    top: 50,
    height: 714,
    maxHeight: 714,
    gap: 14,
    padding: 4,
  }),
  channelSlot('subscribe2', { centerX: 0, bottom: -88 }),
]);
