import { FLAG, group, image, instance, movieClip, text, widget } from '../kit/objects';
import type { Options } from '../kit/options';
import { common, outlined } from '../kit/style';
import { barGround, barRing, strip } from './strips';

const PLAIN = 'ui://game/strip-plain';
const only = (...pages: string[]) => ({ show: { CC_controllerCategory: pages } });

/** The widget's corner is the fighter's place. A hero's bar hangs below it. */
const HERO_DROP = 22;
const lowered = { CC_controllerCategory: { role: { dy: HERO_DROP } } };
const box = { at: [-60, 0], size: [120, 16] } satisfies Options;
const track = { at: [-57, 2], size: [114, 12] } satisfies Options;
const powerBox = { at: [-56, 13], size: [112, 12] } satisfies Options;
const bossBox = { at: [-100, -6], size: [200, 22] } satisfies Options;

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
    group('', { pages: lowered }, [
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
      barGround({ ...box, ...only('role', 'monster') }),
      barGround({ ...bossBox, ...only('boss') }),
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
      group('', only('role', 'monster'), [
        strip('cc_progressBarGreen', common('bar-strip-hp'), { ...track, ...only('role') }),
        strip('cc_progressBarRed', common('bar-strip-enemy'), { ...track, ...only('monster') }),
        strip('cc_progressBarDun', PLAIN, track, { color: '#E8F2FF' }),
        barRing(box),
      ]),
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
          pages: { CC_controllerCategory: { boss: { dx: 40, dy: -3 } } },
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
