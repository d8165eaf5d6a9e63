/*
 * Builds the equipment card in two forms, chosen by `bCur`: the worn piece with a plaque and no
 * buttons, and a piece from the bag with its power and the buttons 分解 and 穿戴. The `lines`
 * controller holds the number of attributes. It hides the unused rows and shortens the paper, and
 * it lifts the power and the buttons by the same amount, so they keep their distance from the
 * lower edge.
 */
import { button } from '../kit/buttons';
import { card, frame, plaque, ribbon } from '../kit/frames';
import { float, type Look } from '../kit/motion';
import { FLAG, group, loader, text, widget } from '../kit/objects';
import { color, inked, outlined } from '../kit/style';
import { LINES, power, sheetControllers, showcase, withLine, words } from './sheet';

/**
 * Replaces the green of `power` while `bFightAdd` is false.
 */
const LOSS = { color: '#FF9A3C', strokeColor: '#7A2F12' };
const controllers = { bCur: FLAG, bFightAdd: FLAG, ...sheetControllers };

/**
 * Both the distance between rows and what the card loses for each missing one. With one attribute,
 * (3 - 1) * 52 = 104 goes, and the paper of 628 becomes 524.
 */
const LINE_STEP = 52;

/** A piece with fewer attributes has a shorter card. */
const shortened = (look: (less: number) => Look) => ({
  lines: Object.fromEntries(LINES.map(count => [count, look((LINES.length - count) * LINE_STEP)])),
});

const paper = (height: number, bCur: boolean) =>
  frame({ size: [340, height], show: { bCur }, pages: shortened(less => ({ height: height - less })) });

export default widget({ size: [340, 628], opaque: false, controllers }, [
  paper(514, true),
  paper(628, false),
  text('CC_labelName', '', { ...outlined(32), centerX: 0, midY: 61, singleLine: true, maxWidth: 270 }),
  showcase(132, { at: [38, 92], size: [264, 172] }),
  text('CC_labelPart', '', { ...words(), left: 42, midY: 293 }),
  text('CC_labelLevel', '', { ...words(20, color.soft), right: 42, midY: 293 }),
  LINES.map(line =>
    group('', { at: [38, 268 + line * LINE_STEP], size: [264, 46], show: withLine(line) }, [
      card(),
      text(`CC_labelBaseAttriName${line}`, '', { ...words(), left: 12, midY: 22 }),
      text(`CC_labelBaseAttri${line}`, '', { ...inked(22), right: 42, midY: 22 }),
      loader(`CC_imageBaseUp${line}`, { size: 28, right: 8, midY: 23, motion: float(3, 1) }),
    ]),
  ),
  group('', { show: { bCur: true } }, [
    plaque({ centerX: 0, top: -24, size: [140, 50] }),
    text('', '已穿戴', { ...outlined(26), centerX: 0, midY: 1 }),
  ]),
  ribbon('背包', { centerX: 0, top: -28, size: [150, 56], show: { bCur: false } }),
  group('', { show: { bCur: false }, pages: shortened(less => ({ dy: -less })) }, [
    power(34, { centerX: 0, midY: 500 }, { bFightAdd: { false: LOSS } }),
    button('CC_buttonBreak', '分解', { color: 'red', at: [38, 534], size: [100, 60], fontSize: 26 }),
    button('CC_buttonChange', '穿戴', { color: 'gold', at: [150, 534], size: [152, 60], fontSize: 30 }),
  ]),
]);
