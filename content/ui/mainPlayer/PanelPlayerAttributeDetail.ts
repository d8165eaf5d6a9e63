/*
 * Builds the table of the player's attributes: three rows that split a value into base, bonuses
 * and total under four headings, then seven ratios in two columns.
 */
import { card, closeHint, frame, ribbon } from '../kit/frames';
import { dialog, graph, group, image, text } from '../kit/objects';
import { color, common, inked, outlined, prose } from '../kit/style';
import { words } from './sheet';

const HEADINGS = ['基础', '加成', '最终加成', '总计'];
/**
 * Middles of the columns, counted from a row's left edge. The headings lie outside the rows and
 * add the row's own 40. The last, 499, is the middle of the dark field: 446 + 106 / 2.
 */
const COLUMNS = [178, 282, 386, 499];

const RAISED = [
  ['Attack', '攻击', 'attack'],
  ['Defense', '防御', 'defence'],
  ['Hp', '生命', 'recovery'],
];

/**
 * The first word becomes part of an object's name, so its spelling has to stay as it is.
 */
const RATIOS = [
  ['CritialRatio', '暴击率'],
  ['CriticalDamate', '暴击伤害'],
  ['IncreaseDamage', '伤害增加'],
  ['ReduceDamage', '伤害减免'],
  ['AttackSpeed', '攻击速度'],
  ['Dodge', '闪避率'],
  ['SuckBlood', '吸血'],
];

/**
 * The width of 98 stays below the 104 between the first columns, so long numbers don't touch.
 */
const inColumn = (column: number) => ({ midX: COLUMNS[column], midY: 35, singleLine: true, maxWidth: 98 });

const raisedRow = ([word, title, mark]: string[], index: number) =>
  group('', { at: [40, 96 + index * 84], size: [560, 76] }, [
    card(),
    image('', common(`mark-${mark}`), { size: 64, center: [38, 35] }),
    text('', title, { ...words(22), left: 72, midY: 35 }),
    [`Base${word}`, `${word}Ratio`, `Final${word}Ratio`].map((name, column) =>
      text(`CC_label${name}`, '', { ...inked(24), ...inColumn(column) }),
    ),
    graph('', { at: [446, 8], size: [106, 54], radius: 10, color: color.lacquer, lineSize: 1.5, lineColor: color.ink }),
    text(`CC_label${word}`, '', { ...outlined(27, color.goldText), ...inColumn(3) }),
  ]);

/**
 * Fills the grid from left to right. Index 5 lands at [328, 492]. The seventh ratio stands alone
 * at [40, 554], and the note about pets and wings is centred in the free cell beside it.
 */
const ratioRow = ([name, title]: string[], index: number) =>
  group('', { at: [40 + (index % 2) * 288, 368 + Math.floor(index / 2) * 62], size: [272, 54] }, [
    card(),
    text('', title, { ...words(), left: 18, midY: 25 }),
    text(`CC_label${name}`, '', { ...inked(24), right: 18, midY: 25 }),
  ]);

export default dialog({ size: [640, 668] }, [
  frame(),
  ribbon('属性详情', { centerX: 0, top: -32, width: 250 }),
  HEADINGS.map((heading, column) =>
    text('', heading, { ...words(20, color.soft), center: [40 + COLUMNS[column], 75] }),
  ),
  RAISED.map(raisedRow),
  RATIOS.map(ratioRow),
  text('', '宠物和羽翼的加成另算', { ...prose(20, color.soft), center: [464, 579] }),
  closeHint(),
]);
