/*
 * Lays out a message tip whose plaque follows the size of its text.
 */
import { plaque } from '../kit/frames';
import { fadeOut, glide, popIn, transition } from '../kit/motion';
import { group, text, widget } from '../kit/objects';
import { outlined } from '../kit/style';

// It steps aside just before the next tip may come.
const life = [...popIn(0, 0.8, 0.15), ...glide({ dy: 0 }, { dy: -80 }, 0.15, 0.85), ...fadeOut(1.6, 0.2)];

/**
 * The transition moves the group named plate, so background and text rise as one while the widget
 * itself stays where it was put.
 */
export default widget({ size: [640, 64], opaque: false, transitions: [transition('cc_transIn', { plate: life })] }, [
  group('plate', { pivot: 0.5 }, [
    plaque(
      { width: 200, height: 64, centerX: 0, centerY: 0, widthWith: 'cc_richTextMsg', heightWith: 'cc_richTextMsg' },
      'cc_spriteBg',
    ),
    text('cc_richTextMsg', '', {
      ...outlined(26),
      minWidth: 120,
      maxWidth: 560,
      minHeight: 28,
      centerX: 0,
      centerY: 0,
    }),
  ]),
]);
