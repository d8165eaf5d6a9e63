/*
 * Builds one shelf of the shop with room for three goods. Each place has its own state controller:
 * `none` leaves an ornament, `normal` shows the goods with a price tag, and `saleout` lays a
 * sold-out mark over them. The names of controllers, labels and buttons all derive from the place
 * number, so they stay in step.
 */
import { button } from '../kit/buttons';
import { entrance, glide, type Key, transition } from '../kit/motion';
import { customButton, FLAG, graph, group, image, instance, loader, text, widget } from '../kit/objects';
import { color, common, inked, outlined } from '../kit/style';
import { ornament, picture, SHELF_HEIGHT, shelf } from './shelves';

/**
 * Places count from 1, as in the names and in `shelf`.
 */
const PLACES = [1, 2, 3];
const ORNAMENTS = ['tea', 'cat', 'pine'];

/**
 * The controllers, the show conditions and the price tag's colour all take the name from here.
 */
const stateOf = (place: number) => `CC_good${place}State`;

/**
 * The last key returns to 0, so the tag hangs straight again after 0.45 s.
 */
const swingOnce: Key[] = [
  [0, { rotation: 0 }],
  [0.1, { rotation: 6 }, 'sineOut'],
  [0.3, { rotation: -6 }, 'sineInOut'],
  [0.45, { rotation: 0 }, 'sineInOut'],
];

/**
 * The two inner buttons serve as backgrounds and can't be touched, so a tap goes to the outer one.
 * While bTiming is on, the grey one covers the other and a clock replaces the currency icon.
 */
function priceTag(place: number) {
  const look = { width: 172, height: 50, touchable: false };
  const options = { width: 172, height: 50, centerX: 0, top: 180, controllers: { bTiming: FLAG } };
  return customButton(`CC_buttonBuy${place}`, options, [
    button('', '', { ...look, colors: { [stateOf(place)]: { saleout: 'grey' } } }),
    button('', '', { ...look, color: 'grey', show: { bTiming: true } }),
    loader('icon', { size: 40, center: [36, 22], show: { bTiming: false } }),
    image('', common('sign-clock'), { size: 32, center: [36, 22], show: { bTiming: true } }),
    text('title', '', { ...outlined(25), center: [106, 21], singleLine: true, maxWidth: 104 }),
  ]);
}

function good(place: number) {
  const state = stateOf(place);
  // ORNAMENTS counts from 0, hence place - 1: place 1 gets the tea. The two cords run from 166 to
  // 184 and so reach just behind the tag, which begins at 180.
  return [
    group('', { show: { [state]: 'none' } }, [ornament(ORNAMENTS[place - 1])]),
    group('', { show: { [state]: ['normal', 'saleout'] } }, [
      text(`CC_labelName${place}`, '', { ...inked(24), centerX: 0, midY: 21, singleLine: true, maxWidth: 200 }),
      instance(`CC_nodeItem${place}`, 'ui://base/CustomItem', { centerX: 0, top: 44 }),
      group('', { size: 100, centerX: 0, top: 40, show: { [state]: 'saleout' } }, [
        graph('', { fill: true, radius: 15, color: color.paper, alpha: 0.5 }),
        image('', picture('sold-out'), {
          centerX: 0,
          centerY: 0,
          motion: entrance(glide({ scale: 1.6 }, { scale: 1 }, 0.12, 0, 'quadIn')),
        }),
      ]),
      [-52, 52].map(centerX => graph('', { size: [4, 18], centerX, top: 166, color: '#7C4435' })),
      text(`CC_labelAmount${place}`, '', { ...outlined(18), stroke: 2, centerX: 0, midY: 154 }),
      priceTag(place),
    ]),
  ];
}

/**
 * `none` is the first page, so a place holds its ornament until a state is set. The transitions
 * bought1 to bought3 swing the button of the same number.
 */
export default widget(
  {
    size: [662, SHELF_HEIGHT],
    controllers: Object.fromEntries(PLACES.map(place => [stateOf(place), ['none', 'normal', 'saleout']])),
    transitions: PLACES.map(place => transition(`bought${place}`, { [`CC_buttonBuy${place}`]: swingOnce })),
  },
  [shelf(good)],
);
