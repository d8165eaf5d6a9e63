/*
 * Lays out and animates the notice of a change in power. The state controller chooses between the
 * rising and the falling band, arrow and number, while one transition plays for both.
 */
import { fadeIn, glide, transition } from '../kit/motion';
import { group, image, text, widget } from '../kit/objects';
import { color, outlined } from '../kit/style';

const picture = (name: string) => `ui://base/power-${name}`;
/**
 * The two number labels can share this place because they show in different states.
 */
const change = { left: 246, width: 80, height: 32, centerY: 0 };

/**
 * The keys must match the group names below. The number slides in once the band has opened at 0.2,
 * and as its group lies inside the band, it folds away with it from 1.6.
 */
const life = transition('in-out', {
  band: [...glide({ scaleX: 0 }, { scaleX: 1 }, 0.2, 0, 'backOut'), ...glide({ scaleX: 1 }, { scaleX: 0 }, 0.15, 1.6)],
  change: [...glide({ dy: 10 }, { dy: 0 }, 0.3, 0.2), ...fadeIn(0.2)],
});

export default widget(
  { size: [340, 56], opaque: false, controllers: { state: ['add', 'minus'] }, transitions: [life] },
  [
    group('band', { pivot: 0.5 }, [
      image('', picture('band-rise'), {
        fill: true,
        outset: [3, 2, 3, 6],
        pages: { state: { minus: { icon: picture('band-fall') } } },
      }),
      text('', '战力', { ...outlined(22, color.goldText), midX: 54, centerY: 0 }),
      text('cc_labelCur', '', { ...outlined(31), size: [130, 44], midX: 143, centerY: 0 }),
      group('change', {}, [
        image('cc_imageAdd', picture('arrow-rise'), { width: 34, midX: 229, centerY: -1, show: { state: 'add' } }),
        image('cc_imageMinus', picture('arrow-fall'), { width: 34, midX: 229, centerY: 0, show: { state: 'minus' } }),
        text('cc_labelAdd', '', { ...outlined(24, color.greenText, '#1E4F3C'), ...change, show: { state: 'add' } }),
        text('cc_labelMinus', '', { ...outlined(24, '#FF9A3C'), ...change, show: { state: 'minus' } }),
      ]),
    ]),
  ],
);
