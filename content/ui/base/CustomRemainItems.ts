/*
 * Lays out a relic slot in one of three states: the relic itself, a picture of the missing part,
 * or a lock with its condition. Separate flags add the box, the level, the upgrade sign and the
 * tick.
 */
import { float } from '../kit/motion';
import { FLAG, group, image, loader, text, widget } from '../kit/objects';
import { color, common, outlined } from '../kit/style';
import { CELL } from './cells';

const PARTS = ['WEAPON', 'HEADWEAR', 'TOP', 'BOTTOMS', 'BOOTS', 'RING', 'HAND_GUARD', 'NECKLACE'];

/**
 * HAND_GUARD gives missing-hand-guard. A string pattern replaces the first underscore alone, so a
 * part name with two would keep the second.
 */
const missing = (part: string) => `ui://remainCore2/missing-${part.toLowerCase().replace('_', '-')}`;

const controllers = {
  state: ['fill', 'unlock', 'lock'],
  bHaveKuang: FLAG,
  CC_bUpgradeLevel: FLAG,
  CC_controllerUp: ['none', ...FLAG],
  CC_bCheck: FLAG,
  CC_partCtrl: [...PARTS, 'CORE'],
};

/**
 * The inner group shrinks when the slot has a box. The level and the upgrade sign lie outside it
 * and keep their size.
 */
const relic = group('', { show: { state: 'fill' } }, [
  group('', { pivot: [0.5, 0.38], pages: { bHaveKuang: { true: { scale: 0.86 } } } }, [
    loader('CC_loaderQualityIcon', { fill: [-2, -2, -2, -8] }),
    loader('CC_loaderIcon', { fill: 8 }),
    loader('CC_loadEffLiZi', { fill: true }),
    loader('CC_loaderCharactorIcon', { size: 36, midX: 6, centerY: 8 }),
  ]),
  text('CC_labelLevel', '', { ...outlined(18), centerX: 0, bottom: -4, show: { CC_bUpgradeLevel: true } }),
  image('', common('sign-up'), { right: 0, top: 0, show: { CC_controllerUp: true }, motion: float(4, 0.9) }),
]);

/**
 * The two boxes never show together: a checked slot hides the plain one, whatever bHaveKuang says.
 */
export default widget({ size: CELL, pivot: 0.5, controllers }, [
  image('', 'ui://base/relic-box', { fill: true, outset: 4, show: { bHaveKuang: true, CC_bCheck: false } }),
  image('', 'ui://base/relic-box-on', { fill: true, outset: 8, show: { CC_bCheck: true } }),
  image('', missing(PARTS[0]), {
    fill: true,
    show: { state: 'unlock' },
    pages: { CC_partCtrl: Object.fromEntries(PARTS.map(part => [part, { icon: missing(part) }])) },
  }),
  group('', { show: { state: 'lock' } }, [
    image('', 'ui://base/relic-locked', { fill: true }),
    text('CC_labelCondition', '', { ...outlined(18, color.quiet), centerX: 0, bottom: 8 }),
  ]),
  relic,
  image('', 'ui://base/relic-tick', { right: -6, bottom: -6, show: { CC_bCheck: true } }),
]);
