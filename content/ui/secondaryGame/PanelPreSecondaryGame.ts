/*
 * Builds the dialog that explains the brawl before it starts. A picture of two mirrored teams
 * stands at the top, three rule cards follow below it, and the gold button closes the column. The
 * teams and cards come from small helpers that turn a side or a column number into positions.
 */
import { button } from '../kit/buttons';
import { card, dialogFrame } from '../kit/frames';
import { drift, pulse } from '../kit/motion';
import { type Child, dialog, group, image, skeleton, text } from '../kit/objects';
import { channelSlot } from '../kit/slots';
import { inked, outlined, type } from '../kit/style';
import { picture } from './pictures';

/** A hero with four lanterns, who run at the middle of the picture from the left (1) or from the right (-1). */
function team(side: 1 | -1, heroSkin: string, lanternSkin: string) {
  // 286 is half the picture's width of 572, so the sides mirror each other: distance 98 gives x
  // 188 for side 1 and 384 for side -1. The negative x scale also turns the figure round.
  const figure = (rig: string, skin: string, distance: number, y: number, scale: number) => [
    skeleton('', `skeletons/${rig}`, 'move', { skin, at: [286 - side * distance, y], scale: [side * scale, scale] }),
  ];
  // The sign of the drift follows the side, so the two teams move in opposite directions.
  return group('', { motion: drift(6 * side, 1.2) }, [
    figure('lantern', lanternSkin, 186, 170, 0.36),
    figure('lantern', lanternSkin, 232, 182, 0.36),
    figure('lantern', lanternSkin, 236, 232, 0.38),
    figure('lantern-elite', lanternSkin, 180, 238, 0.38),
    figure('brawler', heroSkin, 98, 224, 0.5),
  ]);
}

/**
 * Cards are 176 wide and 198 apart, which leaves gaps of 22. Columns 0 to 2 start at 34, 232 and
 * 430, and the last ends at 606, as far from the edge as the first.
 */
const rule = (column: number, title: string, note: string, drawing: Child) =>
  group('', { at: [34 + column * 198, 326], size: [176, 198] }, [
    card(),
    drawing,
    text('', title, { ...inked(24), centerX: 0, midY: 142 }),
    text('', note, { ...type.note, centerX: 0, midY: 172 }),
  ]);

/**
 * The 180 seconds on the third card are fixed text, so a change of the round's length has to be
 * made here too.
 */
export default dialog({ size: [640, 728] }, [
  dialogFrame('灯会乱斗', { titleWidth: 260 }),
  group('', { at: [34, 56], size: [572, 252] }, [
    image('', picture('square'), { fill: true, outset: 4 }),
    team(1, 'hero', 'normal3'),
    team(-1, 'rival-tiger', 'normal'),
    image('', picture('clash'), { center: [286, 150], motion: pulse(1.2, 0.6) }),
  ]),
  rule(0, '碰一碰', '灯笼跟你走', image('', picture('waking'), { at: [0, 0] })),
  rule(1, '松手就开打', '拖动时只走位', [
    image('', picture('stick-rest'), { size: 104, centerX: 0, midY: 66 }),
    image('', picture('stick-knob'), { size: 48, centerX: 0, midY: 66 }),
  ]),
  rule(2, '活到最后', '再比谁伤害高', [
    image('', picture('clock'), { width: 103, centerX: 0, top: 26 }),
    image('', picture('crown'), { width: 52, centerX: 0, top: 1 }),
    text('', '180秒', { ...outlined(27), centerX: 0, midY: 67 }),
  ]),
  text('', '一个人进场，一队灯笼陪你打', { ...type.body, centerX: 0, midY: 558 }),
  button('CC_buttonAdStart', '开始乱斗', {
    color: 'gold',
    ad: true,
    fontSize: 34,
    centerX: 0,
    top: 596,
    size: [340, 76],
  }),
  channelSlot('grid_ad', { centerX: 0, bottom: -160 }),
]);
