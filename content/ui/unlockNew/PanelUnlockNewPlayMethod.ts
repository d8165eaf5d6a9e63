/*
 * Announces a new way to play: an icon on a chained medallion above a frame with its name, a
 * description and one button. `burst` throws the pieces of chain outwards while the light grows,
 * the icon settles and the sparks appear. `CHAIN_ANGLES` makes both the images and their tracks,
 * so an angle added there gets both.
 */
import type { Pair } from '@/toolkit/packageData';
import { button } from '../kit/buttons';
import { frame, spark } from '../kit/frames';
import { entrance, fadeIn, fadeOut, glide, type Key, popIn, transition } from '../kit/motion';
import { dialog, group, image, loader, text } from '../kit/objects';
import { color, common, outlined, prose } from '../kit/style';

/**
 * Light, medallion, icon and chains share this centre: half of the width of 576, and 84 above the
 * frame, whose top is at 640 - 364 = 276.
 */
const MEDALLION: Pair = [288, 192];
const CHAIN_ANGLES = [38, 142, 218, 322];
const SPARKS: [x: number, y: number, size: number][] = [
  [124, 70, 34],
  [464, 56, 38],
  [506, 140, 22],
  [78, 164, 22],
];

/** A piece of chain flies from the rim, the way it was stretched. */
function flyApart(degrees: number): Key[] {
  // With y growing downwards, 38 degrees point to the lower right: the piece goes from about (63,
  // 49) at a distance of 80 to (197, 154) at 250.
  const radians = (degrees * Math.PI) / 180;
  const away = (distance: number) => ({ dx: distance * Math.cos(radians), dy: distance * Math.sin(radians) });
  // The pieces are laid out invisible, so without the key at 0 the flight would not be seen.
  return [[0, { visible: true }], ...glide(away(80), away(250), 0.4), ...fadeOut(0.2)];
}

/**
 * It has no track for `CC_lock` and `CC_unlock`, so these two have to be switched apart from it.
 */
const burst = transition('burst', {
  ...Object.fromEntries(CHAIN_ANGLES.map(degrees => [`chain${degrees}`, flyApart(degrees)])),
  CC_light: glide({ alpha: 0.5 }, { alpha: 1 }, 0.3),
  CC_loaderIcon: glide({ scale: 1.25 }, { scale: 1 }, 0.35, 0, 'backOut'),
  sparks: fadeIn(0, 0.3),
});

export default dialog({ size: [576, 640], transitions: [burst] }, [
  image('CC_light', 'ui://unlockNew/light', { center: MEDALLION, alpha: 0.5 }),
  frame({ left: 0, right: 0, bottom: 0, height: 364 }),
  image('', 'ui://unlockNew/medallion', { center: MEDALLION }),
  loader('CC_loaderIcon', { center: MEDALLION, size: 176, pivot: 0.5 }),
  image('CC_lock', 'ui://unlockNew/chained', { center: MEDALLION }),
  image('CC_unlock', common('lock-open'), { center: [386, 264], width: 80, visible: false, motion: entrance(popIn()) }),
  CHAIN_ANGLES.map(rotation =>
    image(`chain${rotation}`, 'ui://unlockNew/links', { center: MEDALLION, rotation, visible: false }),
  ),
  group(
    'sparks',
    { alpha: 0 },
    SPARKS.map(([x, y, size], index) => spark({ center: [x, y], size }, index * 0.35)),
  ),
  text('', '新玩法解锁', { ...outlined(46, color.goldText), centerX: 0, midY: -10 }),
  loader('CC_loaderName', { size: [300, 62], centerX: 0, midY: 366 }),
  text('CC_labelDesc', '', { ...prose(24), bold: true, size: [490, 84], centerX: 0, midY: 456 }),
  button('CC_buttonOk', '知道了', { color: 'gold', centerX: 0, bottom: 40 }),
]);
