/*
 * Lays out one line of bold rich text, as wide as the announcement's list.
 */
import { richText, widget } from '../kit/objects';
import { prose, qualityInk } from '../kit/style';

export default widget({ size: [512, 32] }, [
  richText('CC_labelContent', '', {
    ...prose(21),
    leading: 12,
    bold: true,
    strokeColor: qualityInk.orange.strokeColor,
    at: [0, 0],
    width: 512,
  }),
]);
