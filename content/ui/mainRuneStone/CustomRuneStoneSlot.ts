/*
 * Builds one rune slot: a pedestal, a beam of light, a floating cell with the stone, and a plaque
 * with the level. The lock flag takes away the beam, shows the padlock and mutes the level's
 * colour, while the level-up flag turns the beam gold and adds a sign at the cell's corner.
 */
import { plaque } from '../kit/frames';
import { blink, float } from '../kit/motion';
import { FLAG, group, image, loader, text, widget } from '../kit/objects';
import { color, common, outlined } from '../kit/style';
import { cellFrame } from '../kit/widgets';

const CELL = 124;
const controllers = { CC_bLockCtrl: FLAG, CC_bCanLevelUp: FLAG, CC_typeCtrl: ['ATTACK', 'DEFENCE', 'HP'] };

/**
 * Beam and colour hang on different flags, so a locked slot has no beam even when a level-up is
 * possible. The stone's loader reaches 10 beyond the cell on each side.
 */
export default widget({ size: [204, 310], opaque: false, controllers }, [
  image('', 'ui://mainRuneStone/pedestal', { centerX: 0, top: 164 }),
  image('', 'ui://mainRuneStone/beam-jade', {
    centerX: 0,
    top: -20,
    show: { CC_bLockCtrl: false },
    pages: { CC_bCanLevelUp: { true: { icon: 'ui://mainRuneStone/beam-gold' } } },
    motion: blink(0.75, 2.4),
  }),
  group('', { size: CELL, centerX: 0, top: 10, motion: float() }, [
    cellFrame('CC_loaderRuneQuality', { size: CELL }),
    loader('CC_loaderRuneStone', { fill: -10 }),
    loader('CC_loadEffLiZi', { fill: true }),
    image('', common('padlock'), { width: 82, centerX: 0, centerY: -6, show: { CC_bLockCtrl: true } }),
    image('', common('sign-up'), {
      size: 60,
      center: [122, 8],
      show: { CC_bCanLevelUp: true },
      motion: float(10, 0.7),
    }),
  ]),
  plaque({ centerX: 0, top: 230, width: 112, height: 48 }),
  text('CC_labelLevel', '', {
    ...outlined(26),
    centerX: 0,
    midY: 254,
    pages: { CC_bLockCtrl: { true: { color: color.quiet } } },
  }),
]);
