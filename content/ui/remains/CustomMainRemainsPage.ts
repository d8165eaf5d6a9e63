/*
 * Lays out the relic page: the wheel of worn relics over a dusk landscape, a bar for the core
 * relic and the bag below. bEmpty brings up the note that the bag has no relics.
 */
import { button, tab } from '../kit/buttons';
import { plaque } from '../kit/frames';
import { landscape } from '../kit/landscape';
import { FLAG, group, panel, richText, text } from '../kit/objects';
import { color, outlined, prose } from '../kit/style';
import { bagList, bagPanel } from '../mainPlayer/bag';
import { words } from '../mainPlayer/sheet';
import { relicWheel } from './wheel';

const dusk = landscape({
  folder: 'remains',
  zenith: '#6C74C8',
  ground: '#6E9668',
  landTop: 180,
  cloudColor: '#FFE9D2',
  clouds: [
    [-270, 110],
    [270, 80],
  ],
});

/**
 * The text's right inset of 146 keeps it 16 clear of the button, which takes 18 + 112. The
 * starting text says that no core relic is in place.
 */
const core = group('', { left: 20, right: 20, top: 580, height: 70 }, [
  plaque({ left: 0, right: 0, height: 70 }),
  richText('CC_labelDesc', '还没有放入核心遗物', { ...words(20, color.cream), fill: [26, 6, 146, 6] }),
  button('CC_buttonChangeCore', '更换', { right: 18, top: 10, size: [112, 50], fontSize: 26 }),
]);

/**
 * The tab is only a heading: it is tied to both pages of bEmpty, so it looks chosen in either
 * state, and it takes no touches.
 */
const bag = bagPanel([
  tab('', '遗物', { at: [28, 16], chosen: ['bEmpty', FLAG], touchable: false }),
  text('CC_labelLimit', '', { ...outlined(22), left: 182, midY: 40 }),
  button('CC_buttonBreakDown', '分解', { color: 'red', right: 30, top: 10, size: [160, 46] }),
  bagList('CC_listItems', 'ui://base/CustomRemainItems'),
  text('', '背包里没有遗物，等试炼之塔开门再去找', {
    ...prose(22, color.soft),
    centerX: 0,
    centerY: 10,
    show: { bEmpty: true },
  }),
]);

export default panel({ controllers: { bEmpty: FLAG } }, [
  dusk,
  relicWheel('CC_remainSlot', { centerX: 0, midY: 306 }),
  core,
  bag,
]);
