/*
 * Lays out a picker row with a name. Its two cards take turns on bSelect, and the tick appears
 * together with the chosen one.
 */
import { card } from '../kit/frames';
import { FLAG, graph, image, text, widget } from '../kit/objects';
import { color, common, inked } from '../kit/style';

export default widget({ size: [267, 56], controllers: { bSelect: FLAG } }, [
  card({ fill: true, show: { bSelect: false } }),
  card({ fill: true, chosen: true, show: { bSelect: true } }),
  graph('CC_buttonBg', { fill: true, color: color.clear }),
  text('CC_labelName', '', { ...inked(23), left: 18, right: 48, centerY: -2, height: 40 }),
  image('', common('sign-tick'), { size: 40, right: 10, centerY: -2, show: { bSelect: true } }),
]);
