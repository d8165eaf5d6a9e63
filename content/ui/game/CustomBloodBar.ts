/*
 * Draws the bars over a fighter around the widget's origin, in one of three looks chosen by
 * CC_controllerCategory. Each look has its own ground and ring, with the fills stacked between
 * them in the order of the list. The role and monster fills share one track, which a surrounding
 * group shrinks for monsters, while the boss has a fill of its own. The pale "lost" strip has no
 * category and serves all three looks, so its boss page must match the boss fill.
 */
import { FLAG, group, image, instance, movieClip, text, widget } from '../kit/objects';
import type { Options } from '../kit/options';
import { common, outlined } from '../kit/style';
import { barGround, barRing, strip } from './strips';

/**
 * An uncoloured picture: the strips that use it pass their tint as the last argument.
 */
const PLAIN = 'ui://game/strip-plain';
/**
 * Meant to be spread into options. It sets the whole `show`, so a second condition needs a group
 * around the piece, as CC_bShowPower has.
 */
const only = (...pages: string[]) => ({ show: { CC_controllerCategory: pages } });

/** From the widget's corner, so that the numbers of blows come to rest above a bar, or below a boss's. */
const DROPS = { CC_controllerCategory: { role: { dy: 22 }, monster: { dy: 24 }, boss: { dy: -30 } } };
/**
 * The role's bar. The track below is set 3 in from its sides and 2 from its top and bottom: 120 -
 * 6 = 114 and 16 - 4 = 12.
 */
const box = { at: [-60, 0], size: [120, 16] } satisfies Options;
const track = { at: [-57, 2], size: [114, 12] } satisfies Options;
/**
 * The power strip, 108 by 8 at [-54, 15], leaves 2 units of this box free on every side. Move or
 * resize the two together.
 */
const powerBox = { at: [-56, 13], size: [112, 12] } satisfies Options;
const bossBox = { at: [-100, -6], size: [200, 22] } satisfies Options;
/** Smaller, so that the bars of a crowd don't run into each other and into the hero's. */
const monsterBox = { at: [-34, 0], size: [68, 11] } satisfies Options;
/**
 * Shrinks the shared track from 114 by 12 to 64 by 7, which leaves 2 units on each side of the 68
 * by 11 monster box. The factors are written as fractions of the track's size, so they must change
 * with it.
 */
const smaller = { CC_controllerCategory: { monster: { scaleX: 64 / 114, scaleY: 7 / 12, dy: 1 } } };

/**
 * The lost strip comes before the green and red ones, so it shows only where it is longer than
 * they are. For a boss it is scaled about its middle to 114 * 184 / 114 = 184 wide, and its centre
 * moves from [0, 8] to [5, 5], exactly that of cc_progressBarBossHp.
 */
export default widget(
  {
    size: 0,
    opaque: false,
    controllers: {
      CC_controllerCategory: ['monster', 'role', 'boss'],
      CC_bShowBuff: FLAG,
      CC_bShowPower: FLAG,
      CC_bRaging: FLAG,
    },
  },
  [
    group('', { pages: DROPS }, [
      group('', { show: { CC_bShowPower: true } }, [
        barGround(powerBox),
        strip(
          'cc_progressBarPower',
          common('bar-strip-power'),
          { at: [-54, 15], size: [108, 8] },
          { pages: { CC_bRaging: { true: { icon: common('bar-strip-enemy') } } } },
        ),
        barRing(powerBox),
      ]),
      barGround({ ...box, ...only('role') }),
      barGround({ ...monsterBox, ...only('monster') }),
      barGround({ ...bossBox, ...only('boss') }),
      group('', { pages: smaller }, [
        strip(
          'cc_progressBarLost',
          PLAIN,
          {
            ...track,
            pivot: 0.5,
            pages: { CC_controllerCategory: { boss: { scaleX: 184 / 114, scaleY: 1.4, dx: 5, dy: -3 } } },
          },
          { color: '#FFF0B0' },
        ),
        strip('cc_progressBarGreen', common('bar-strip-hp'), { ...track, ...only('role') }),
        strip('cc_progressBarRed', common('bar-strip-enemy'), { ...track, ...only('monster') }),
        strip('cc_progressBarDun', PLAIN, { ...track, ...only('role', 'monster') }, { color: '#E8F2FF' }),
      ]),
      barRing({ ...box, ...only('role') }),
      barRing({ ...monsterBox, ...only('monster') }),
      group('CC_bossBar', only('boss'), [
        strip('cc_progressBarBossHp', common('bar-strip-enemy'), { at: [-87, -3.5], size: [184, 17] }),
        barRing(bossBox),
        image('', 'ui://game/skull', { center: [-100, 5] }),
      ]),
      movieClip(
        'CC_shield',
        {
          size: 36,
          center: [72, 8],
          visible: false,
          pages: { CC_controllerCategory: { boss: { dx: 40, dy: -3 }, monster: { dx: -26, dy: -2 } } },
        },
        [instance('sign', 'ui://game/CustomBuff', { pivot: 0.5 })],
        {
          sign: [
            [0, { scale: 0.9 }],
            [0.4, { scale: 1.1 }, 'sineInOut'],
            [0.8, { scale: 0.9 }, 'sineInOut'],
          ],
        },
      ),
      text('cc_labelHp', '', {
        ...outlined(18),
        center: [0, -5],
        ...only('role', 'boss'),
        pages: { CC_controllerCategory: { boss: { dx: 8, dy: 10 } } },
      }),
    ]),
  ],
);
