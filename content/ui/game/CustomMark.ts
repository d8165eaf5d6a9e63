/*
 * Stacks the pieces of one mark slot on a common middle: socket, progress bar, radial ring,
 * turning arcs, flashing gem, the three kinds of mark, and a stone with its bursting twin. The
 * flashing and bursting clips are built with playing: false, so they must be started as well as
 * shown.
 */
import { glide, type Key, popIn, transition } from '../kit/motion';
import { effect, image, instance, loader, movieClip, progressBar, widget } from '../kit/objects';

const middle = { centerX: 0, centerY: 0 };
/**
 * Pieces spread with this start out invisible, so a fresh slot shows little but its socket.
 */
const hidden = { ...middle, visible: false };
/**
 * 0.625 s. The rock vanishes at this moment, while its cracks, shown from 0.12 s, last until 1.15
 * s.
 */
const BURST = 15 / 24;

/**
 * Nine keys, one each 0.125 s, alternate between alpha 0.25 and 1. The count is odd, so the gem
 * ends as dim as it began.
 */
const flashes = Array.from({ length: 9 }, (_, beat): Key => [beat / 8, { alpha: beat % 2 ? 1 : 0.25 }]);
/** Ever wilder, until it bursts. */
const shakes = Array.from({ length: 13 }, (_, beat): Key => {
  // Odd beats turn one way and even beats the other, which makes the stone rock.
  const way = beat % 2 ? 1 : -1;
  // Beat 0 is at rest; beat 12 falls on 0.625 s, at rotation -12 and scale 1.18. Dividing by 12
  // ties the last of the 13 beats to BURST.
  return [(beat * BURST) / 12, { rotation: way * beat, scale: 1 + beat * 0.015 }];
});

// The tap area reaches to the neighbours.
export default widget(
  { size: [132, 150], anchor: true, transitions: [transition('cc_jiesuo', { cc_stone: popIn() })] },
  [
    image('', 'ui://game/socket', middle),
    progressBar('CC_progressBarCd', { size: 76, ...middle, value: 100, alpha: 0 }, [image('', 'ui://game/gem-blank')]),
    image('cc_danzhen', 'ui://game/charge-ring', { ...hidden, fillMethod: 'radial' }),
    movieClip('cc_xunhuan', { size: 80, ...hidden }, [image('arcs', 'ui://game/charge-loop')], {
      arcs: glide({ rotation: 0 }, { rotation: 360 }, 1.2, 0, 'linear'),
    }),
    movieClip(
      'cc_chongnengwancheng',
      { size: 80, ...hidden, playing: false },
      [image('gem', 'ui://game/gem-bright'), effect('', 'effects/mark', 'charged', { at: [40, 40] })],
      { gem: flashes },
    ),
    instance('CC_markAttack', 'ui://game/CustomYinJiAttack', hidden),
    instance('CC_markDefence', 'ui://game/CustomYinJiDefence', hidden),
    instance('CC_markHp', 'ui://game/CustomYinJiHp', hidden),
    image('cc_stone', 'ui://game/stone', hidden),
    loader('cc_skillType', { size: 60, ...hidden }),
    movieClip(
      'cc_effUnlock',
      { size: 88, ...hidden, playing: false },
      [image('rock', 'ui://game/stone'), effect('cracks', 'effects/mark', 'unlock', { at: [44, 44], visible: false })],
      {
        rock: [[0, { visible: true }], ...shakes, [BURST, { visible: false }]],
        cracks: [
          [0, { visible: false }],
          [0.12, { visible: true }],
          [1.15, { visible: false }],
        ],
      },
    ),
    loader('CC_effLoader', { size: 2, ...middle, pivot: 0.5 }),
  ],
);
