/*
 * Lays out one announcement: a title on a strip, a pin and a list of text labels.
 */
import { card, strip } from '../kit/frames';
import { image, list, text, widget } from '../kit/objects';
import { color, outlined } from '../kit/style';

/**
 * The title is centred on the strip, at 18 + 168 / 2 = 102 and 16 + 40 / 2 = 36, so move both
 * together.
 */
export default widget({ size: [560, 100] }, [
  card({ fill: true }, 'CC_imageBg'),
  strip({ at: [18, 16], size: [168, 40] }),
  text('CC_labelTitle', '', { ...outlined(23, color.goldText), center: [102, 36], singleLine: true, maxWidth: 150 }),
  image('', 'ui://announcement/pin', { right: 20, top: 12 }),
  list('CC_listContent', {
    item: 'ui://announcement/CustomAnnouncementItemLabel',
    at: [24, 70],
    size: [512, 10],
    scroll: false,
  }),
]);
