/*
 * One row of a reward list, with the item on the left and its state on the right. Code sets the
 * controller "state", which swaps the card and the right-hand part together.
 */
import { button } from '../kit/buttons';
import { card } from '../kit/frames';
import { graph, group, text, widget } from '../kit/objects';
import { color, inked, outlined } from '../kit/style';
import { cellFrame, cellIcon } from '../kit/widgets';
import { seal, veil } from './looks';

const on = (state: string | string[]) => ({ show: { state } });

/**
 * 'waiting' shows a plain card and a grey tag, 'ready' the chosen card and the button, 'taken' a
 * plain card under a veil and a seal. The three right-hand parts share the centre x 466: for the
 * button, 548 - 16 - 132 / 2.
 */
export default widget({ size: [548, 98], controllers: { state: ['waiting', 'ready', 'taken'] } }, [
  card({ fill: true, ...on(['waiting', 'taken']) }),
  card({ fill: true, chosen: true, ...on('ready') }),
  group('', { at: [14, 11], size: 76 }, [
    cellFrame('CC_loaderKuang', { size: 76 }),
    cellIcon('CC_loaderIcon', { size: 76 }),
  ]),
  text('CC_labelTitle', '', { ...inked(25), left: 108, midY: 32 }),
  text('CC_labelAmount', '', { ...outlined(26), left: 108, midY: 68 }),
  button('CC_buttonReceive', '领取', { color: 'gold', size: [132, 60], right: 16, centerY: -2, ...on('ready') }),
  group('CC_nodeNoReward', { size: [124, 40], right: 20, centerY: -2, ...on('waiting') }, [
    graph('', { fill: true, radius: 20, color: '#E3CDA3' }),
    text('', '未达成', { ...inked(22, color.soft), centerX: 0, centerY: 0 }),
  ]),
  group('CC_nodeReceived', on('taken'), [veil(), seal({ center: [466, 48] })]),
]);
