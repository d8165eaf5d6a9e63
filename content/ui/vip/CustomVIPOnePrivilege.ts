/*
 * One line of a list of privileges; when `bValueChanged` is true, the value changes colour and an
 * arrow fills the 42 that are kept free to its right.
 */
import { FLAG, graph, image, text, widget } from '../kit/objects';
import { color, inked, prose } from '../kit/style';

export default widget({ size: [272, 41], controllers: { bValueChanged: FLAG } }, [
  graph('', { left: 16, right: 16, bottom: 0, height: 2, color: '#EBD5A8' }),
  text('CC_labelDesc', '', { ...prose(20), bold: true, left: 18, centerY: 0 }),
  text('CC_labelValue', '', {
    ...inked(23),
    right: 42,
    centerY: 0,
    pages: { bValueChanged: { true: { color: color.good } } },
  }),
  image('', 'ui://vip/up', { right: 8, centerY: 0, show: { bValueChanged: true } }),
]);
