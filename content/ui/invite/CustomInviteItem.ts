/*
 * Lays out one invitation task with its reward, its progress and the action that fits its state.
 * The `state` controller runs through the whole row: it picks the card, the colour behind the
 * progress and one of three buttons. An obtained row is veiled and bears a seal.
 */
import { seal, veil } from '../channel/looks';
import { button } from '../kit/buttons';
import { card } from '../kit/frames';
import { customButton, graph, image, richText, text, widget } from '../kit/objects';
import { color, common, inked, outlined } from '../kit/style';

/**
 * Takes several states for parts that more than one of them shares, such as the plain card.
 */
const on = (...state: string[]) => ({ show: { state } });
/**
 * The three buttons share this place, and as each shows in a different state, they don't overlap.
 */
const ACTION = { width: 164, height: 62, right: 20, centerY: -2 };

/**
 * Order matters at the end: the veil covers what comes before it, while the seal follows it and
 * stays clear.
 */
export default widget({ size: [560, 104], controllers: { state: ['open', 'finish', 'obtained'] } }, [
  card({ fill: true, ...on('open', 'obtained') }),
  card({ fill: true, chosen: true, ...on('finish') }),
  richText('CC_labelDesc', '', { ...inked(23), left: 22, midY: 31 }),
  image('', 'art/items/item-coin', { width: 44, center: [42, 71] }),
  text('CC_labelReward', '', { ...outlined(25, color.goldText), left: 70, midY: 71 }),
  graph('', {
    at: [222, 55],
    size: [130, 32],
    radius: 16,
    color: '#2A7A50',
    lineSize: 1.5,
    lineColor: color.ink,
    pages: { state: { open: { color: color.track } } },
  }),
  image('', common('sign-invite'), { width: 28, center: [244, 70] }),
  text('CC_labelProgress', '', { ...outlined(21), center: [302, 71] }),
  button('CC_buttonInvite', '邀请', { ...ACTION, ...on('open') }),
  button('CC_buttonObtain', '领取', { ...ACTION, color: 'gold', ...on('finish') }),
  veil(on('obtained')),
  customButton('CC_buttonObatined', { ...ACTION, ...on('obtained') }, [seal({ centerX: 0, centerY: 0 })]),
]);
