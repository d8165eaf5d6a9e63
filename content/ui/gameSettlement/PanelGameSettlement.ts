/*
 * Shows the result of a battle: an emblem rising over the frame, the loot or an empty chest, and
 * the buttons to take it. CC_winCtrl turns the whole dialog from victory to defeat, which shortens
 * the list to make room for a card of advice. On a defeat, bTellOfWayBack picks which of two cards
 * that is. The pieces of the emblem come from emblem.ts, and all heights are counted from TOP, the
 * upper edge of the frame.
 */
import { emptyChest, lootList } from '../game/loot';
import { button } from '../kit/buttons';
import { card, closeHint, frame } from '../kit/frames';
import { entrance, float, popIn } from '../kit/motion';
import { dialog, FLAG, graph, group, image, row, text } from '../kit/objects';
import { channelSlot } from '../kit/slots';
import { color, common, outlined, prose, type } from '../kit/style';
import { emblem, emblemArrives, emblemLight, lost, rewardCaption } from './emblem';

/** The room above the frame, for the emblem. */
const TOP = 200;
/**
 * The double button has three faces, a ticket with its amount, a "free" label and the ad sign;
 * each is tied to one state, so they never show together.
 */
const paidBy = (state: string) => ({ show: { CC_controllerBtnState: state } });

/**
 * On a win the list runs from 302 to 650, 20 above the buttons, which start at 778 - 40 - 68 =
 * 670. On a defeat its height falls to 234, so it ends at 536, 10 above the advice card at 546.
 * The empty chest would end at 350 + 210 = 560 and run into that card, hence its shift of -44. The
 * light is listed before the frame and the emblem after it, which puts one behind and the other in
 * front.
 */
export default dialog(
  {
    size: [640, TOP + 578],
    controllers: {
      CC_winCtrl: FLAG,
      CC_bHaveRewardCtrl: FLAG,
      CC_controllerBtnState: ['normal', 'free', 'ad'],
      bTellOfWayBack: FLAG,
    },
    transitions: [emblemArrives],
  },
  [
    emblemLight(TOP),
    frame({ left: 0, right: 0, top: TOP, bottom: 0 }),
    emblem(TOP),
    rewardCaption(TOP + 80),
    lootList({ top: TOP + 102, pages: { CC_winCtrl: { false: { height: 234 } } } }),
    emptyChest('这次没有收获', {
      top: TOP + 150,
      show: { CC_bHaveRewardCtrl: false },
      pages: { CC_winCtrl: { false: { dy: -44 } } },
    }),
    group('', { size: [556, 96], centerX: 0, top: TOP + 346, ...lost }, [
      group('', { show: { bTellOfWayBack: false } }, [
        card(),
        image('', common('tab-hero'), { width: 76, center: [56, 46] }),
        text('', '胜败是江湖常事，歇口气再来', { ...prose(22), bold: true, left: 114, midY: 33 }),
        text('', '换装、升级、强化，样样都涨战力', { ...type.note, left: 114, midY: 64 }),
      ]),
      // It must be there before 确定 takes a touch, or a quick thumb would leave it unread.
      group('wayBack', { show: { bTellOfWayBack: true }, pivot: 0.5, motion: entrance(popIn()) }, [
        card({ fill: true, chosen: true }),
        image('', 'ui://base/spirit', { width: 120, center: [58, 46], motion: float(4) }),
        text('', '打不过？先回前面的关卡走走！', { ...prose(23), bold: true, left: 126, midY: 32 }),
        text('', '多捡些装备换上，符石也升几级再来', { ...prose(20), left: 126, midY: 65 }),
      ]),
    ]),
    row('CC_btns', { centerX: 0, bottom: 40, gap: 20 }, [
      button('CC_buttonDouble', '', { size: [268, 68] }, [
        text('', '双倍领取', { ...outlined(28), midX: 172, centerY: -4 }),
        group('', paidBy('normal'), [
          image('', 'ui://gameSettlement/ticket', { width: 84, center: [54, 34] }),
          text('CC_labelAmount', '0', { ...outlined(22), right: 176, midY: 52 }),
        ]),
        group('', { size: [76, 38], center: [56, 30], rotation: -8, ...paidBy('free') }, [
          graph('', { fill: true, radius: 10, color: color.red, lineSize: 2, lineColor: color.ink }),
          text('', '免费', { ...outlined(22), centerX: 0, centerY: 0 }),
        ]),
        image('', common('sign-ad'), { width: 52, center: [66, 30], ...paidBy('ad') }),
      ]),
      button('CC_buttonOk', '确定', { size: [268, 68], color: 'gold' }),
    ]),
    // Beside the emblem, since below the frame they would lie on the marks, which he may still be tapping.
    channelSlot('video_recorder', { left: 20, top: TOP - 112 }),
    channelSlot('link_share', { right: 20, top: TOP - 112 }),
    group('CC_nodeClickShadow', {}, [closeHint()]),
  ],
);
