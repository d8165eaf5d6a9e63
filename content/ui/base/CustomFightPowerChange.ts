import { fadeIn, glide, transition } from '../kit/motion';
import { group, image, text, widget } from '../kit/objects';
import { color, outlined } from '../kit/style';

const picture = (name: string) => `ui://base/power-${name}`;
const change = { left: 370, width: 116, height: 46, centerY: 0 };

const life = transition('in-out', {
  band: [...glide({ scaleX: 0 }, { scaleX: 1 }, 0.2, 0, 'backOut'), ...glide({ scaleX: 1 }, { scaleX: 0 }, 0.15, 1.6)],
  change: [...glide({ dy: 10 }, { dy: 0 }, 0.3, 0.2), ...fadeIn(0.2)],
});

export default widget(
  { size: [510, 84], opaque: false, controllers: { state: ['add', 'minus'] }, transitions: [life] },
  [
    group('band', { pivot: 0.5 }, [
      image('', picture('band-rise'), {
        fill: true,
        outset: [5, 4, 5, 10],
        pages: { state: { minus: { icon: picture('band-fall') } } },
      }),
      text('', '战力', { ...outlined(30, color.goldText), midX: 79, centerY: 0 }),
      text('cc_labelCur', '', { ...outlined(46), size: [200, 64], midX: 215, centerY: 0 }),
      group('change', {}, [
        image('cc_imageAdd', picture('arrow-rise'), { midX: 345, centerY: -2, show: { state: 'add' } }),
        image('cc_imageMinus', picture('arrow-fall'), { midX: 345, centerY: 0, show: { state: 'minus' } }),
        text('cc_labelAdd', '', { ...outlined(34, color.greenText, '#1E4F3C'), ...change, show: { state: 'add' } }),
        text('cc_labelMinus', '', { ...outlined(34, '#FF9A3C'), ...change, show: { state: 'minus' } }),
      ]),
    ]),
  ],
);
