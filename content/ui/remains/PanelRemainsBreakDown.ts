/*
 * Lays out the dialog for breaking down many relics, with a grid, a folding quality filter and a
 * cauldron whose flame flares in the 'swallow' transition. The filter comes last among the
 * children because its open list, from 124 to 496, lies over the grid.
 */
import { button } from '../kit/buttons';
import { dialogFrame, lacquerBox } from '../kit/frames';
import { glide, swing, transition } from '../kit/motion';
import { component, dialog, FLAG, graph, group, image, list, text } from '../kit/objects';
import { color, outlined } from '../kit/style';
import { words } from '../mainPlayer/sheet';
import { cauldron, raisedArms } from './cauldron';

/**
 * The flicker sits on the picture and the flare on the group around it, so the two scales multiply
 * and do not overwrite each other. The picture's pivot at its foot lets it stretch upwards.
 */
const flame = group('flame', { at: [2, -104], size: 0 }, [
  image('', 'ui://remains/cauldron-flame', {
    at: [-62, -130],
    pivot: [0.5, 1],
    motion: swing({ scaleX: 1, scaleY: 1 }, { scaleX: 0.95, scaleY: 1.08 }, 0.36),
  }),
]);

/**
 * The flare grows to 1.4 by 0.15 and is back to 1 at 0.7, so it can be played again without a
 * jump.
 */
const swallow = transition('swallow', { flame: [...glide({ scale: 1 }, { scale: 1.4 }, 0.15), [0.7, { scale: 1 }]] });

/**
 * The open list has 372 - 8 = 364 of height, room for seven rows of 52.
 */
const filter = [
  component('CC_nodeQualitySelect', { at: [40, 60], size: [250, 56] }, [
    lacquerBox(),
    text('CC_labelQualitySelect', '', { ...outlined(25), left: 20, centerY: 0 }),
    image('CC_nodeQualityArrow', 'ui://remains/fold', { center: [222, 28] }),
  ]),
  group('', { at: [40, 124], size: [250, 372], show: { bFolded: false } }, [
    graph('', { fill: true, radius: 14, color: color.lacquer, lineSize: 2, lineColor: color.ink }),
    list('CC_listQualitys', { item: 'ui://remains/QualityFilter', fill: [0, 4, 0, 4] }),
  ]),
];

/**
 * Without padding and gaps, 568 - 24 - 84 = 460 remains, which is 92 for each of the five columns.
 */
export default dialog({ size: [640, 646], controllers: { bFolded: FLAG }, transitions: [swallow] }, [
  cauldron({ at: [96, 8], scale: 1.06 }, [flame, raisedArms()], 'cauldron-hungry'),
  dialogFrame('遗物分解', { titleWidth: 250 }),
  text('', '选好的遗物，小鼎一口吞', { ...words(20, color.soft), right: 40, midY: 88 }),
  list('CC_listRemains', {
    item: 'ui://base/CustomRemainItems',
    at: [36, 126],
    size: [568, 368],
    columns: 5,
    gap: [21, 18],
    padding: 12,
  }),
  button('CC_buttonBreakDown', '分解', { color: 'red', centerX: 0, top: 514, size: [320, 80], fontSize: 38 }),
  filter,
]);
