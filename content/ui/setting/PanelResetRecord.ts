/*
 * Asks for a typed word before a save is wiped, while a crying whelp pleads from the top edge.
 * This is layout alone: the word to type is plain text here and must agree with whatever checks
 * CC_labelInput.
 */
import { button } from '../kit/buttons';
import { closeHint, frame } from '../kit/frames';
import { entrance, loop, popIn } from '../kit/motion';
import { dialog, group, image, richText, text } from '../kit/objects';
import { color, inked, outlined, prose, qualityInk } from '../kit/style';
import { inputField } from '../kit/widgets';

/**
 * Two dips of 2% within 0.48 s, then stillness until 1.6 s. The whelp's pivot is at its foot, so
 * it shrinks towards the ground.
 */
const sobbing = loop([
  [0, { scaleY: 1 }],
  [0.12, { scaleY: 0.98 }],
  [0.24, { scaleY: 1 }],
  [0.36, { scaleY: 0.98 }],
  [0.48, { scaleY: 1 }],
  [1.6, { scaleY: 1 }],
]);

/**
 * CC_nodeDefault is a separate text laid over the input field, at the field's middle of 274, and
 * isn't tied to what is typed.
 */
export default dialog({ size: [600, 470] }, [
  frame(),
  image('', 'ui://setting/whelp-tears', { at: [50, -229], width: 207, pivot: [0.5, 1], motion: sobbing }),
  group('', { at: [296, -190], size: [256, 104], pivot: [0, 1], motion: entrance(popIn(0.25)) }, [
    image('', 'ui://setting/balloon', { at: [-4, -4] }),
    text('', '要把我也\n一起忘掉吗？', { ...inked(27), leading: 10, centerX: 0, centerY: 0 }),
  ]),
  text('', '重置存档', { ...outlined(40), ...qualityInk.red, centerX: 0, midY: 68 }),
  text('', '等级、装备和伙伴都会清空，\n从第一关重新开始，无法找回。', {
    ...prose(22),
    bold: true,
    centerX: 0,
    midY: 137,
  }),
  richText('', `确定的话，请输入 [color=${color.accent}]pejz[/color]`, {
    ...prose(21),
    bold: true,
    centerX: 0,
    midY: 208,
  }),
  inputField('CC_labelInput', { at: [90, 238], size: [420, 72] }),
  text('CC_nodeDefault', '在这里输入', { ...prose(23, color.soft), left: 114, midY: 274 }),
  button('CC_buttonOk', '重置', { color: 'red', width: 260, centerX: 0, top: 342 }),
  closeHint(),
]);
