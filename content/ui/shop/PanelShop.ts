/*
 * Lays out the shop with its two pages, daily goods and arena goods. CC_pageCtrl changes the wall,
 * the keeper and the chosen tab, while one list serves both pages. Behind that list stands a
 * cabinet of decorated shelves, which shows wherever the goods leave it uncovered.
 */
import { backButton, bottomBar, pageTab } from '../kit/buttons';
import { card, frame, plaque } from '../kit/frames';
import { entrance, glide, sway } from '../kit/motion';
import { component, graph, group, image, list, panel, text } from '../kit/objects';
import { channelSlot } from '../kit/slots';
import { color, inked, outlined } from '../kit/style';
import { currency } from '../kit/widgets';
import { ornament, picture, SHELF_HEIGHT, shelf } from './shelves';

/**
 * The keys are the pages of CC_pageCtrl and the values are picture endings, so PVP leads to
 * wall-arena and keeper-arena. The first key is also the first page.
 */
const PAGES = { DAILY: 'daily', PVP: 'arena' };

/** What stands on the shelves that no goods cover, down to the foot of the tallest screen. */
const CABINET = [[], ['pine', 'cat', 'tea'], ['crate', '', 'vase'], ['', 'tea', ''], ['vase', '', 'crate']];

/**
 * On entering, the keeper rises by 200 in 0.25 s from behind the goods' frame, which is drawn
 * later.
 */
const counter = Object.entries(PAGES).map(([page, look]) =>
  group('', { show: { CC_pageCtrl: page } }, [
    image('', picture(`wall-${look}`), { centerX: 0, top: -200, size: [960, 620] }),
    image('', picture(`keeper-${look}`), {
      width: 291,
      centerX: -18,
      top: 108,
      motion: entrance(glide({ dy: 200 }, { dy: 0 }, 0.25, 0, 'quadOut')),
    }),
  ]),
);

/**
 * An empty string or a missing entry gives false, which leaves that arch bare; the first row is
 * bare throughout. Five rows of 244 make 1220, and the clip cuts off what doesn't fit. The arena
 * hint hangs at 424, near the foot of the second row.
 */
const cabinet = component('', { fill: 19, clip: true }, [
  CABINET.map((things, line) =>
    group('', { left: 0, right: 0, top: line * SHELF_HEIGHT, height: SHELF_HEIGHT }, [
      shelf(place => Boolean(things[place - 1]) && ornament(things[place - 1])),
    ]),
  ),
  group('', { size: [420, 50], centerX: 0, top: SHELF_HEIGHT + 180, show: { CC_pageCtrl: 'PVP' } }, [
    [-128, 128].map(centerX => graph('', { size: [4, 14], centerX, top: -12, color: '#7C4435' })),
    card(),
    text('', '想要擂台币？去擂台比一场！', { ...inked(24), centerX: 0, centerY: 0 }),
  ]),
]);

/**
 * Cabinet and list have the same inset of 19, and a goods row is SHELF_HEIGHT high like a cabinet
 * row, so the goods cover whole shelves. The list must come second to lie in front. The tabs name
 * their pages by the keys of PAGES.
 */
export default panel({ controllers: { CC_pageCtrl: Object.keys(PAGES) } }, [
  graph('', { fill: true, color: color.lacquerDark }),
  counter,
  [-276, 276].map((centerX, turn) =>
    image('', picture('lantern'), { centerX, top: 88, pivot: [0.5, 0], motion: sway(4, 2.6, turn) }),
  ),
  plaque({ width: 228, height: 58, centerX: 0, top: 12 }),
  text('', '商铺', { ...outlined(36, color.goldText), centerX: 0, midY: 40 }),
  currency('CC_labelCoin', '', { iconName: 'CC_loaderCoin', right: 14, top: 12 }),
  channelSlot('subscribe', { left: 20, top: 314 }),
  channelSlot('channel_more_game_single', { right: 28, top: 258 }),
  group('', { fill: [10, 388, 10, 124] }, [
    frame(),
    cabinet,
    list('CC_listGoods', { item: 'ui://shop/CustomShopItem', fill: 19, stretch: true }),
  ]),
  bottomBar([
    backButton('CC_buttonBack', { at: [26, 20] }),
    pageTab('CC_buttonDailyShop', '日常', 'art/items/item-coin', { centerX: -87, chosen: ['CC_pageCtrl', 'DAILY'] }),
    pageTab('CC_buttonPvpShop', '擂台', 'art/items/item-coin-arena', { centerX: 211, chosen: ['CC_pageCtrl', 'PVP'] }),
  ]),
]);
