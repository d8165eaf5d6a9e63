/*
 * Composes the main stage page from parts built beforehand: a landscape at the top, energy and
 * drop level over it, and the list of stages with the start button below. The parts with bare
 * arrays are placed straight in the panel's coordinates, the grouped ones in their own. Order
 * matters in the last step, since later parts lie over earlier ones.
 */
import { button, discButton, helpButton } from '../kit/buttons';
import { frame, plaque } from '../kit/frames';
import { drift, entrance, popIn, sway } from '../kit/motion';
import { column, graph, group, image, instance, list, panel, text } from '../kit/objects';
import { channelSlot } from '../kit/slots';
import { color, common, outlined, prose } from '../kit/style';
import { bar } from '../kit/widgets';

/**
 * The clouds come before the gate and so pass behind it, in opposite directions. The lanterns hang
 * 62 to either side of the middle at 360, and the second sways 0.6 out of step.
 */
const landscape = group('', { size: [720, 470], centerX: 0, top: 0 }, [
  image('', 'ui://stage/vista', { centerX: 0, top: 0 }),
  image('', 'ui://stage/cloud', { at: [70, 130], width: 130, motion: drift(90, 30) }),
  image('', 'ui://stage/cloud', { at: [500, 92], width: 150, motion: drift(-110, 36) }),
  image('', 'ui://stage/gate', { at: [190, 84] }),
  [298, 422].map((midX, index) =>
    image('', 'ui://stage/lantern', { midX, top: 233, pivot: [0.5, 0], motion: sway(4, 2, index * 0.6) }),
  ),
]);

/**
 * The disc is drawn after the bar and covers its left end. That is why the label's centre is 208,
 * a little right of the bar's own middle at 198.
 */
const energy = [
  bar('CC_progressBarEnergy', { color: 'power', at: [40, 30], size: [316, 32] }),
  text('CC_labelEnergy', '', { ...outlined(20), center: [208, 46] }),
  image('', common('disc-gold'), { center: [44, 49], width: 66 }),
  image('', 'art/items/item-energy', { center: [44, 45], width: 46 }),
  helpButton('CC_buttonEnergyDetail', { center: [378, 46] }),
];

/**
 * Hidden until asked for, then it pops in below the energy bar. The 90 minutes and the hour of 5
 * are fixed text and must be kept in line with the real rule by hand.
 */
const energyInfo = group(
  'CC_nodeEnergyInfo',
  { at: [104, 84], size: [400, 96], visible: false, motion: entrance(popIn()) },
  [
    plaque({ left: 0, right: 0, height: 96 }),
    text('', '每天可以战斗90分钟', { ...prose(20, color.cream), bold: true, left: 30, midY: 32 }),
    text('', '只在战斗中计时，凌晨5点补满', { ...prose(19, color.quiet), left: 30, midY: 64 }),
  ],
);

/**
 * The level is tied to its right end, at 176 within the plaque's 194, so a longer number grows to
 * the left, towards the title.
 */
const dropLevel = group('', { size: [286, 54], right: 14, top: 18 }, [
  plaque({ width: 194 }),
  text('', '掉落等级', { ...outlined(22, color.goldText), left: 16, centerY: 0 }),
  text('CC_labelDropLvl', '', { ...outlined(28), right: 110, centerY: 0 }),
  button('CC_buttonDropDetail', '详情', { small: true, color: 'blue', width: 80, right: 0, centerY: 0 }),
]);

/**
 * Tied to top and bottom, so the list takes up the difference on taller screens. Its lower inset
 * of 101 is the frame's 19 and the foot's 82, which keeps stages from running behind the button.
 * The thin line covers the seam between list and foot.
 */
const trail = group('', { left: 10, right: 10, top: 430, bottom: 128 }, [
  frame(),
  list('CC_listStages', { item: 'ui://stage/CustomStageItem', fill: [19, 19, 19, 101], padding: [0, 10, 0, 10] }),
  image('', 'art/common/foot', { left: 19, right: 19, bottom: 19, height: 82, color: '#F3DDB0' }),
  graph('', { left: 19, right: 19, bottom: 100, height: 3, color: color.paperLine }),
  button('CC_buttonEnter', '出发', { color: 'gold', size: [320, 68], fontSize: 34, centerX: 0, bottom: 25 }),
]);

/**
 * The blue strip reaches 200 above the panel and 2 into it, so the sky goes on without a gap. The
 * landscape ends at 470 and the trail begins at 430, over its lower edge. energyInfo comes last so
 * that nothing covers it when it opens.
 */
export default panel({}, [
  graph('', { fill: true, color: '#5DB070' }),
  graph('', { left: 0, right: 0, top: -200, height: 202, color: '#5CB8DC' }),
  landscape,
  energy,
  dropLevel,
  column('', { at: [26, 122], gap: 32 }, [
    discButton('CC_buttonRank', '排行', { size: 60, icon: common('sign-rank') }),
    discButton('CC_buttonGame01', '乱斗', { size: 60, icon: common('sign-melee') }),
  ]),
  instance('CC_nodeSecret', 'ui://base/CustomSecretRealm', { right: 16, top: 124, pivot: 0.5 }),
  channelSlot('launch_reward', { left: 14, top: 304 }),
  channelSlot('4399_logo', { right: 16, top: 366 }),
  trail,
  energyInfo,
]);
