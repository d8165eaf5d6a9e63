/*
 * Lays out the screen of a running brawl: a joystick over the whole panel, and above it the
 * hanging clock, the live line, the leader's box and the skill buttons. The labels with names are
 * empty or hold a starting text, to be filled while the game runs. Two transitions belong to it, a
 * fade on entering and a beat of the clock.
 */
import { discButton } from '../kit/buttons';
import { plaque } from '../kit/frames';
import { fadeIn, glide, sway, transition } from '../kit/motion';
import { customButton, graph, group, image, instance, panel, text } from '../kit/objects';
import type { Options } from '../kit/options';
import { color, common, outlined } from '../kit/style';
import { picture } from './pictures';

/**
 * The title hangs just under the disc, since its middle is at size + 4: a disc of 124 puts it at
 * 128 in size 27, one of 92 at 96 in size 24. cdMask starts with a fill amount of 0 and so covers
 * nothing until a cooldown raises it.
 */
const skill = (name: string, title: string, face: string, size: number, placing: Options) =>
  customButton(name, { size, ...placing }, [
    image('', picture(face), { fill: true, outset: 10 }),
    image('cdMask', picture('cooldown'), { fill: 1, fillMethod: 'radial', fillReverse: true, fillAmount: 0 }),
    text('', title, { ...outlined(size > 100 ? 27 : 24), centerX: 0, midY: size + 4 }),
  ]);

/**
 * The joystick fills the panel, so it comes before the clock and buttons; placed after them it
 * would lie on top and take their touches. The clock's pivot is the middle of its top edge, so
 * both the sway and the tick, from 1.15 back to 1, leave its cord hanging from the same point.
 * CC_comTop1Info starts hidden.
 */
export default panel(
  {
    transitions: [
      transition('in', { '': fadeIn(0, 0.3) }),
      transition('tick', { clock: glide({ scale: 1.15 }, { scale: 1 }, 0.4) }),
    ],
  },
  [
    graph('', { left: 0, right: 0, top: -120, height: 376, color: '#1C2A6380', fadesTo: 'bottom' }),
    graph('', { left: 0, right: 0, bottom: -120, height: 504, color: '#1C2A6373', fadesTo: 'top' }),
    instance('joystick', picture('CustomJoystick'), { fill: true }),

    group('clock', { centerX: 0, top: 60, size: [120, 140], pivot: [0.5, 0], motion: sway(3, 2.4) }, [
      graph('', { centerX: 0, top: 0, size: [3, 30], color: color.gold, lineSize: 1, lineColor: color.ink }),
      image('', picture('clock'), { centerX: 0, top: 20 }),
      text('CC_labelRemainTime', '180秒', { ...outlined(32), centerX: 0, midY: 67 }),
    ]),
    plaque({ centerX: 0, top: 16, size: [280, 52] }),
    text('CC_labelLiveInfo', '', { ...outlined(24), centerX: 0, midY: 42 }),

    group('CC_comTop1Info', { right: 14, top: 16, size: [194, 78], visible: false }, [
      plaque({ at: [0, 0], size: [194, 78] }),
      image('', picture('crown'), { width: 58, center: [38, 40] }),
      text('CC_labelTop1Name', '', {
        ...outlined(24, color.goldText),
        left: 68,
        midY: 25,
        singleLine: true,
        maxWidth: 112,
      }),
      image('', picture('sword'), { height: 30, center: [82, 54] }),
      text('CC_labelTop1AtkVal', '', { ...outlined(22), left: 98, midY: 55 }),
    ]),

    discButton('CC_buttonBack', '离开', { at: [16, 18], size: 68, color: 'red', icon: common('sign-back') }),
    skill('CC_buttonHeavyAtk', '重击', 'skill-heavy', 124, { right: 32, bottom: 80 }),
    skill('CC_buttonSprint', '冲刺', 'skill-sprint', 92, { right: 174, bottom: 52 }),
  ],
);
