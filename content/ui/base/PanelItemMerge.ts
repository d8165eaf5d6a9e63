/*
 * Lays out the merging of items: the material on the left, an arrow, the product on the right, and
 * a row below for choosing how many to merge. Code fills both sides by name, and the transition
 * "merged" makes the product's cell jump.
 */
import { button } from '../kit/buttons';
import { card, closeHint, frame, ribbon } from '../kit/frames';
import { drift, float, glide, transition } from '../kit/motion';
import { dialog, graph, group, image, instance, text } from '../kit/objects';
import { color, common, outlined, prose } from '../kit/style';

/**
 * The name is a suffix for three children, so 'Dst' gives CC_labelNameDst, CC_nodeMaterialDst and
 * CC_labelHaveAmountDst. The cell's pivot is its centre, which lets it scale in place.
 */
const side = (name: string, left: number) =>
  group('', { at: [left, 58], size: [220, 236] }, [
    card(),
    text(`CC_labelName${name}`, '', { ...outlined(27), centerX: 0, midY: 34, singleLine: true, maxWidth: 200 }),
    instance(`CC_nodeMaterial${name}`, 'ui://base/CustomItem', { size: 116, centerX: 0, top: 66, pivot: 0.5 }),
    text(`CC_labelHaveAmount${name}`, '', { ...prose(21), bold: true, centerX: 0, midY: 206 }),
  ]);

const stepper = (name: string, sign: string, left: number) =>
  button(name, '', { color: 'blue', at: [left, 314], size: 64 }, [
    image('', common(sign), { size: 50, centerX: 0, centerY: -3 }),
  ]);

/**
 * The target must match the name that side('Dst') builds. The cell grows to 1.15 in 0.08 seconds,
 * then springs back to 1 by 0.3.
 */
const merged = transition('merged', {
  CC_nodeMaterialDst: [...glide({ scale: 1 }, { scale: 1.15 }, 0.08), [0.3, { scale: 1 }, 'backOut']],
});

/**
 * The cards leave equal margins: 40 on the left, and 600 - 340 - 220 = 40 on the right. The amount
 * starts at 1, and its track from 116 to 304 keeps 12 clear of either stepper.
 */
export default dialog({ size: [600, 506], transitions: [merged] }, [
  image('', 'ui://base/whelp', { at: [-20, -202], motion: float(4, 2) }),
  frame(),
  [72, 152].map(midX => image('', 'ui://base/paw', { midX, midY: -1 })),
  ribbon('物品合成', { centerX: 58, top: -30 }),
  side('Org', 40),
  side('Dst', 340),
  image('', common('arrow-gold'), { centerX: -2, midY: 180, motion: drift(5, 1) }),
  stepper('CC_buttonMinus', 'sign-minus', 40),
  graph('', { at: [116, 318], size: [188, 54], radius: 12, color: color.track, lineSize: 2, lineColor: color.ink }),
  text('CC_labelMergeAmount', '1', { ...outlined(34), center: [210, 345] }),
  stepper('CC_buttonAdd', 'sign-plus', 316),
  button('CC_buttonMax', '最大', { color: 'blue', at: [396, 314], size: [164, 64] }),
  button('CC_buttonMerge', '合成', { color: 'gold', centerX: 0, top: 396, width: 300, fontSize: 34 }),
  closeHint(),
]);
