/*
 * Builds the dialog for restoring energy: a picture of rest with letters rising from it, an energy
 * bar, and two cards side by side, one to use a coupon and one to get a coupon for free. Both
 * cards come from `offer` and place their button by `ACTION`. The flag `CC_bAdCding` changes only
 * the free card's button, and `refill` moves only the icon at the bar's left end.
 */
import { button } from '../kit/buttons';
import { card, dialogFrame } from '../kit/frames';
import { float, glide, transition } from '../kit/motion';
import { type Child, dialog, FLAG, group, image, row, text } from '../kit/objects';
import { channelSlot } from '../kit/slots';
import { common, outlined, type } from '../kit/style';
import { bar, cellAmount, cellFrame, cellIcon } from '../kit/widgets';
import { snore } from './snore';

const COUPON = 'art/items/item-coupon-energy';
const ACTION = { width: 200, height: 60, centerX: 0, bottom: 14 };

/**
 * The children follow the card and its two captions, so they are drawn over them. Two cards of 248
 * and the gap of 16 take 512 of the dialog's 600.
 */
const offer = (name: string, heading: string, note: string, children: Child[]) =>
  group(name, { size: [248, 264] }, [
    card(),
    text('', heading, { ...type.heading, centerX: 0, midY: 28 }),
    text('', note, { ...type.note, centerX: 0, midY: 170 }),
    children,
  ]);

/**
 * The track finds its image by the name `flash`, which has to stay the same in both places. The
 * icon swells to 1.15 and is back at 1 by 0.4 s.
 */
const refill = transition('refill', {
  flash: [...glide({ scale: 1 }, { scale: 1.15 }, 0.12), [0.4, { scale: 1 }]],
});

/**
 * In the free card's button two texts share one place, and the flag shows exactly one of them.
 */
export default dialog({ size: [600, 640], controllers: { CC_bAdCding: FLAG }, transitions: [refill] }, [
  dialogFrame('疲劳恢复'),
  image('', 'ui://stage/rest', { centerX: 0, top: 56 }),
  snore([372, 146]),
  bar('CC_progressBarEnergy', { color: 'power', at: [76, 278], size: [476, 32] }),
  text('CC_labelEnergy', '', { ...outlined(20), center: [322, 294] }),
  image('flash', 'art/items/item-energy', { center: [72, 294], width: 80 }),
  row('', { centerX: 0, top: 336, gap: 16 }, [
    offer('', '疲劳补充券', '每张恢复10分钟', [
      group('', { size: 92, centerX: 0, top: 54 }, [
        cellFrame('', { size: 92, quality: 'blue' }),
        cellIcon('', { size: 92, icon: COUPON }),
        cellAmount('CC_labelHaveAmount'),
      ]),
      button('CC_buttonUse', '使用', { ...ACTION, color: 'gold' }),
    ]),
    offer('CC_nodeAdCard', '免费领取', '每天3张', [
      image('', COUPON, { width: 84, centerX: 0, midY: 102, motion: float() }),
      button('CC_buttonFreeAd', '', { ...ACTION, colors: { CC_bAdCding: { true: 'grey' } } }, [
        image('', common('sign-ad'), { width: 52, center: [46, 27] }),
        text('', '观看', { ...outlined(28), center: [122, 26], show: { CC_bAdCding: false } }),
        text('CC_labelAdTime', '', { ...outlined(28), center: [122, 26], show: { CC_bAdCding: true } }),
      ]),
    ]),
  ]),
  row('', { centerX: 0, bottom: -112, gap: 32 }, [channelSlot('jump_game_reward'), channelSlot('jump_game_single')]),
  channelSlot('jump_game_list', { centerX: 0, top: -180 }),
]);
