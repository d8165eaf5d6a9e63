// The three discs above the mark bar.
import { discButton, type Tone } from '../kit/buttons';
import { pill } from '../kit/frames';
import { entrance, popIn, pulse, spin } from '../kit/motion';
import { customButton, group, image, text } from '../kit/objects';
import { common, outlined } from '../kit/style';
import { inMode } from './heading';

/**
 * The mark bar is 194 high, so the discs float 34 above it.
 */
const place = { size: 72, bottom: 228 };
const middle = { centerX: 0, centerY: 0 };

/**
 * Without `show` the disc is tied to no page, which is what the speed faces need, as their whole
 * group is switched instead.
 */
const disc = (tone: Tone, show?: Record<string, string | string[]>) =>
  image('', common(`disc-${tone}`), { fill: true, outset: [6, 6, 6, 14], show });

/**
 * Centred 1 below the edge of the 72-high button, so the words straddle its rim.
 */
const caption = (words: string) => text('', words, { ...outlined(20), centerX: 0, midY: 73 });

/**
 * Group and label have separate names: one is for showing the pill, which starts hidden, the other
 * for writing the time left.
 */
const countdown = (name: string, labelName: string) =>
  group(name, { size: [78, 28], centerX: 0, midY: -10, visible: false }, [
    pill({ left: 0, right: 0 }),
    text(labelName, '', { ...outlined(19), ...middle }),
  ]);

/**
 * One face of the speed button. A longer factor such as "1.5" gets the smaller type, 26 instead of
 * 31, to fit the disc.
 */
const speed = (name: string, factor: string, tone: Tone) =>
  group(name, { pivot: 0.5, motion: entrance(popIn(0, 0.8)) }, [
    disc(tone),
    text('', `×${factor}`, { ...outlined(factor.length > 1 ? 26 : 31), centerX: 0, centerY: -2 }),
  ]);

/**
 * The two discs on the right are 18 apart: 110 - (20 + 72). On CC_controllerAuto, "open" gives the
 * green disc and its turning ring, "close" the grey disc, and "ad" the grey disc with the ad sign.
 * The three speed faces lie on top of each other and no controller parts them, so just one should
 * be visible at a time.
 */
export const controls = [
  discButton('CC_buttonBag', '战利品', {
    ...place,
    left: 20,
    icon: 'ui://game/pouch',
    ...inMode('MAIN', 'SECRET_REALM', 'TRAINING'),
  }),
  customButton('CC_buttonAdAuto', { ...place, right: 110 }, [
    image('', 'ui://game/auto-ring', { ...middle, motion: spin(60), show: { CC_controllerAuto: 'open' } }),
    disc('jade', { CC_controllerAuto: 'open' }),
    disc('grey', { CC_controllerAuto: ['close', 'ad'] }),
    image('', 'ui://game/auto', { centerX: 3, centerY: -1 }),
    caption('自动'),
    image('', common('sign-ad'), { width: 44, center: [58, 6], motion: pulse(), show: { CC_controllerAuto: 'ad' } }),
    countdown('CC_nodeAutoSkillCountdown', 'CC_labelRestAutoTime'),
  ]),
  customButton('CC_buttonGameSpeed', { ...place, right: 20 }, [
    speed('CC_nodeDefaultSpeed', '1', 'grey'),
    speed('CC_nodeUpperSpeedOneFive', '1.5', 'gold'),
    speed('CC_nodeUpperSpeedTwo', '2', 'gold'),
    caption('倍速'),
    countdown('CC_nodeGameSpeedCountdown', 'CC_labelGameSpeedCountdown'),
  ]),
];
