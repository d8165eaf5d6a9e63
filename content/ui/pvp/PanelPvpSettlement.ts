/*
 * Lays out the result of an arena fight: both sides' names and scores, the rewards and the emblem
 * above. CC_winCtrl colours the scores, and CC_bHaveRewardCtrl brings up a note in the list's
 * place when there is no reward. Heights count from TOP, so the frame's contents move with it.
 */
import { emblem, emblemArrives, emblemLight, rewardCaption } from '../gameSettlement/emblem';
import { closeHint, frame } from '../kit/frames';
import { dialog, FLAG, graph, group, image, list, text } from '../kit/objects';
import { channelSlot } from '../kit/slots';
import { color, outlined, prose } from '../kit/style';
import { picture } from './parts';

/** The room above the frame, for the emblem. */
const TOP = 60;
const GAIN = { color: color.greenText, strokeColor: '#1E4F3C' };
const LOSS = { color: '#FFD0C0', strokeColor: '#7A1F2E' };

/**
 * Both plates are 262 wide and stand 147 off the middle, which leaves 32 between them. The 'VS'
 * disc of 68 covers that gap and 18 of each plate; its middle at TOP + 134 is the plates' own, 86
 * + 48.
 */
function side(nameLabel: string, scoreLabel: string, isOwn: boolean) {
  // One flag serves both sides, so the looks are swapped for the opponent: on 'true' the own score
  // is green and the other one red, on 'false' the reverse.
  const pages = { CC_winCtrl: isOwn ? { true: GAIN, false: LOSS } : { true: LOSS, false: GAIN } };
  return group('', { size: [262, 96], centerX: isOwn ? -147 : 147, top: TOP + 86 }, [
    image('', picture(isOwn ? 'side-red' : 'side-blue'), { fill: true, outset: 4 }),
    text(nameLabel, '', { ...outlined(26), centerX: 0, midY: 29, singleLine: true, maxWidth: 220 }),
    text(scoreLabel, '', { ...outlined(28), centerX: 0, midY: 71, pages }),
  ]);
}

/**
 * The light comes before the frame and the emblem after it, so the frame lies between them. The
 * channel slot has a negative bottom and hangs below the dialog's edge.
 */
export default dialog(
  { size: [640, TOP + 442], controllers: { CC_winCtrl: FLAG, CC_bHaveRewardCtrl: FLAG }, transitions: [emblemArrives] },
  [
    emblemLight(TOP),
    frame({ left: 0, right: 0, top: TOP, bottom: 0 }),
    emblem(TOP),
    side('CC_labelMyName', 'CC_labelMyScore', true),
    side('CC_labelOppoName', 'CC_labelEnemyScore', false),
    graph('', {
      size: 68,
      radius: 34,
      centerX: 0,
      midY: TOP + 134,
      color: color.gold,
      lineSize: 2,
      lineColor: color.ink,
    }),
    text('', 'VS', { ...outlined(32), centerX: 0, midY: TOP + 134 }),
    rewardCaption(TOP + 220),
    list('CC_listItems', {
      item: 'ui://base/CustomEquipmentItem',
      horizontal: true,
      size: [576, 132],
      centerX: 0,
      top: TOP + 248,
      gap: 14,
      padding: [10, 16, 10, 10],
      align: 'center',
    }),
    group('CC_nodeNoneReward', { size: [300, 120], centerX: 0, top: TOP + 258, show: { CC_bHaveRewardCtrl: false } }, [
      image('', 'ui://game/chest-empty', { width: 120, centerY: 0 }),
      text('', '这次没有奖励', { ...prose(20), bold: true, left: 150, centerY: 0 }),
    ]),
    closeHint(undefined, '点击空白处继续'),
    channelSlot('recommendation', { centerX: 0, bottom: -220 }),
  ],
);
