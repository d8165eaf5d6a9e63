/*
 * Draws one prize of the wheel, with its sector, a dividing line, an icon and an amount. The
 * controller `lvl` picks the coloured pie and decides between the normal and the special group,
 * each of which has its own icon and amount elements.
 */
import { graph, group, image, loader, text, widget } from '../kit/objects';
import { color, inked, outlined } from '../kit/style';
import { picture, upTo, WHEEL_SIZE } from './parts';

const PIES = ['white', 'green', 'blue', 'purple', 'orange', 'red'];
/**
 * One past the last pie, so 7: levels 1 to 6 show the normal group and 7 the special one. The
 * order of PIES ties each colour to its level.
 */
const JACKPOT = PIES.length + 1;

const amount = (name: string) => text(name, '', { ...outlined(22), centerX: 0, midY: 118 });

export default widget({ size: WHEEL_SIZE, pivot: 0.5, opaque: false, controllers: { lvl: upTo(JACKPOT) } }, [
  PIES.map((pie, index) =>
    image(`CC_nodeWheel${index + 1}`, picture(`wheel-pie-${pie}`), {
      fill: true,
      fillMethod: 'radial',
      show: { lvl: index + 1 },
    }),
  ),
  // The jackpot needs no pie: the wheel's golden ground shows through.
  image('CC_nodeWheel7', '', { size: 0 }),
  image('CC_nodeLine', picture('wheel-line'), { centerX: 0, top: 0, size: [8, WHEEL_SIZE / 2] }),
  group('CC_nodeNormal', { pivot: 0.5, show: { lvl: upTo(PIES.length) } }, [
    graph('', { size: [42, 26], centerX: 0, top: 9, radius: 13, color: color.ink, alpha: 0.55 }),
    text('CC_labelNormalLeftAmount', '', { ...inked(19, color.cream), centerX: 0, midY: 22 }),
    loader('CC_loaderNormal', { size: 64, centerX: 0, midY: 72 }),
    amount('CC_labelNormalAmount'),
  ]),
  group('CC_nodeSpecial', { pivot: 0.5, show: { lvl: JACKPOT } }, [
    image('', picture('star'), { centerX: 0, midY: 24 }),
    loader('CC_loaderFinal', { size: 54, centerX: 0, midY: 72 }),
    amount('CC_labelFinalAmount'),
  ]),
]);
