/*
 * Celebrates a newly gained stone in front of a moon gate, with turning rays, drifting petals and
 * sparks. The opening transition brings in the stone, then the title, then the plate with name and
 * description. The loaders and labels start without content and are found by their names.
 */
import { closeHint, frame, ribbon, spark } from '../kit/frames';
import { float, glide, popIn, spin, sway, transition } from '../kit/motion';
import { dialog, group, image, loader, text } from '../kit/objects';
import { color, common, outlined, prose } from '../kit/style';

/**
 * Centre of each petal; whatever else is given here is passed on to its group as it stands.
 */
const PETALS = [
  { x: 60, y: 210, rotation: -30, scale: 1 },
  { x: 664, y: 196, rotation: 40, scale: 0.9 },
  { x: 676, y: 420, rotation: 70, scale: 0.7 },
  { x: 40, y: 436, rotation: -70, scale: 0.8 },
  { x: 196, y: 130, rotation: 20, scale: 0.6 },
];
/**
 * Centre x, centre y and size.
 */
const SPARKS = [
  [222, 220, 36],
  [508, 170, 44],
  [532, 320, 26],
  [184, 304, 28],
];

/**
 * The keys name groups of the dialog. The stone rises 90 and lands at 0.5, so the title at 0.25
 * and the plate at 0.35 start while it is still moving.
 */
const opening = transition('in', {
  stone: glide({ dy: 90, scale: 0.4 }, { dy: 0, scale: 1 }, 0.4, 0.1, 'backOut'),
  title: popIn(0.25),
  plate: popIn(0.35),
});

/**
 * The stone floats in a group inside `stone`, so that the floating and the opening don't move the
 * same object. The petals likewise float as a group and sway as a picture, each with its own
 * offset so that they don't move in step.
 */
export default dialog({ size: [720, 1040], transitions: [opening] }, [
  loader('CC_loaderKuang', { url: 'ui://gemstone/moon-gate', at: [60, 20], size: [600, 608] }),
  image('', common('rays-even'), {
    size: 552,
    center: [360, 320],
    color: color.lacquerLight,
    alpha: 0.7,
    motion: spin(),
  }),
  image('', 'ui://gemstone/moon-lotus', { at: [70, 80] }),
  group('stone', { size: [246, 277], center: [360, 270], pivot: 0.5 }, [
    group('', { motion: float() }, [
      loader('CC_loaderKuangEff', { fill: true }),
      loader('CC_loaderGemstone', { size: 152, centerX: 0, centerY: 9 }),
    ]),
  ]),
  PETALS.map(({ x, y, ...look }, index) =>
    group('', { size: [52, 90], center: [x, y], ...look, motion: float(14, 3, index * 0.6) }, [
      image('', 'ui://gemstone/moon-petal', { motion: sway(10, 2.6, index * 0.4) }),
    ]),
  ),
  SPARKS.map(([x, y, size], index) => spark({ center: [x, y], size }, index * 0.3)),
  group('title', { centerX: 0, top: 0, size: [320, 88], pivot: 0.5 }, [ribbon('获得宝石', { size: [320, 88] })]),
  group('plate', { centerX: 0, top: 692, size: [440, 156], pivot: 0.5 }, [
    frame(),
    text('CC_labelName', '', { ...outlined(42), centerX: 0, midY: 56 }),
    text('CC_labelDesc', '', { ...prose(26), bold: true, centerX: 0, midY: 106, singleLine: true, maxWidth: 380 }),
  ]),
  closeHint({ centerX: 0, midY: 902 }),
]);
