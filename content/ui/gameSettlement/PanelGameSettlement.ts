import { emptyChest, lootList } from '../game/loot';
import { button } from '../kit/buttons';
import { card, closeHint, frame, rule } from '../kit/frames';
import { fadeIn, float, glide, spin, transition } from '../kit/motion';
import { dialog, effect, FLAG, graph, group, image, row, text } from '../kit/objects';
import { color, common, outlined, prose, type } from '../kit/style';

/** The room above the frame, for the emblem. */
const TOP = 200;
const EMBLEM_Y = TOP - 120;
const won = { show: { CC_winCtrl: true } };
const lost = { show: { CC_winCtrl: false } };
const paidBy = (state: string) => ({ show: { CC_controllerBtnState: state } });

export default dialog(
  {
    size: [640, TOP + 578],
    controllers: { CC_winCtrl: FLAG, CC_bHaveRewardCtrl: FLAG, CC_controllerBtnState: ['normal', 'free', 'ad'] },
    transitions: [
      transition('in', {
        emblem: [...glide({ scale: 1.8, dy: -120 }, { scale: 1, dy: 0 }, 0.3, 0.1, 'backOut'), ...fadeIn(0.1, 0.1)],
        light: glide({ scale: 0 }, { scale: 1 }, 0.25, 0.2),
      }),
    ],
  },
  [
    group('light', { size: 840, center: [320, EMBLEM_Y], pivot: 0.5, ...won }, [
      image('', 'ui://gameSettlement/rays', { motion: spin() }),
    ]),
    effect('', 'effects/stage', 'lost', { at: [320, EMBLEM_Y], ...lost }),
    effect('', 'effects/stage', 'won', { at: [320, EMBLEM_Y], ...won }),
    frame({ left: 0, right: 0, top: TOP, bottom: 0 }),
    group('emblem', { size: [380, 330], center: [320, EMBLEM_Y + 5], pivot: 0.5 }, [
      image('CC_nodeWin', 'ui://gameSettlement/emblem-won', { motion: float(4, 1.8), ...won }),
      image('CC_nodeLose', 'ui://gameSettlement/emblem-lost', lost),
    ]),
    rule({ width: 186, left: 70, midY: TOP + 80 }),
    text('', '获得奖励', { ...prose(22, color.soft), bold: true, centerX: 0, midY: TOP + 80 }),
    rule({ width: 186, right: 70, midY: TOP + 80 }),
    lootList({ top: TOP + 102, pages: { CC_winCtrl: { false: { height: 234 } } } }),
    emptyChest('这次没有收获', {
      top: TOP + 150,
      show: { CC_bHaveRewardCtrl: false },
      pages: { CC_winCtrl: { false: { dy: -44 } } },
    }),
    group('', { size: [556, 96], centerX: 0, top: TOP + 346, ...lost }, [
      card(),
      image('', common('tab-hero'), { width: 76, center: [56, 46] }),
      text('', '换上更好的装备，再来一战', { ...prose(22), bold: true, left: 114, midY: 33 }),
      text('', '强化装备、镶嵌宝石都能提升战力', { ...type.note, left: 114, midY: 64 }),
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
    group('CC_nodeClickShadow', {}, [closeHint()]),
  ],
);
