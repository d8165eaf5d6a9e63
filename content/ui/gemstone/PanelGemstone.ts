/*
 * Assembles the gemstone panel, whose three pages share one pond background and one bottom menu.
 * PAGES feeds the scenery beneath the frame, the content above it and the menu tabs, and
 * CC_controllerPage decides which of them show. The transitions imported from the page modules are
 * registered here and find their objects by name.
 */
import { backButton, bottomBar, pageTab } from '../kit/buttons';
import { frame } from '../kit/frames';
import { graph, group, image, panel } from '../kit/objects';
import { common } from '../kit/style';
import { currency } from '../kit/widgets';
import { COIN, chestPage, chestScenery } from './chestPage';
import { lotusSnap, mergePage, mergeScenery, skyStones } from './mergePage';
import { picture, scene } from './pond';
import { slotsPage, slotsScenery } from './slotsPage';
import { toadAtRest, toadOpening } from './toad';

/**
 * `page` is the controller page, and `button` completes the tab's object name, as in
 * CC_buttonMenuMerge. The order here is also the order of the tabs.
 */
const PAGES = [
  { page: 'MAIN', button: 'Main', title: '镶嵌', icon: 'gemstone', scenery: slotsScenery, content: slotsPage },
  { page: 'MERGE', button: 'Merge', title: '合成', icon: 'lotus', scenery: mergeScenery, content: mergePage },
  { page: 'BOX', button: 'Box', title: '宝箱', icon: 'toad', scenery: chestScenery, content: chestPage },
];

/**
 * CC_controllerMainState matters to the inlay page alone: `info` shows the bonuses, `gemstone` the
 * list of stones.
 */
const controllers = {
  CC_controllerPage: PAGES.map(({ page }) => page),
  CC_controllerMainState: ['info', 'gemstone'],
  /** What the stones on the lotus become: a better one, or only another one of the best quality. */
  outcome: ['none', 'rise', 'exchange'],
};

const on = (page: string) => ({ show: { CC_controllerPage: page } });

// Of a taller screen the panel takes half, and the scene rides on its upper edge.
const table = group(
  '',
  { size: [720, 452], centerX: 0, bottom: 128, relations: [{ follows: 'height', moves: 'height', factor: 0.5 }] },
  [
    PAGES.map(({ page, scenery }) => scene(scenery, on(page))),
    frame({ fill: [10, 0, 10, 0] }),
    PAGES.map(({ page, content }) => group('', on(page), [content])),
  ],
);

/**
 * The tabs' centres lie at -140, 56 and 252 from the middle, shifted right to leave room for the
 * back button.
 */
const menu = bottomBar([
  backButton('CC_buttonBack', { center: [62, 56] }),
  PAGES.map(({ page, button, title, icon }, index) =>
    pageTab(`CC_buttonMenu${button}`, title, common(`tab-${icon}`), {
      width: 148,
      centerX: index * 196 - 140,
      chosen: ['CC_controllerPage', page],
    }),
  ),
]);

/**
 * The sky stone counter and the coins share the upper right corner; they don't collide because one
 * shows on MERGE and the other on BOX.
 */
export default panel({ controllers, transitions: [lotusSnap, toadAtRest, toadOpening] }, [
  graph('', { fill: -200, color: '#5FBAB4' }),
  image('', picture('pond'), { centerX: 0, top: -60 }),
  table,
  skyStones,
  currency('CC_labelGoldNum', COIN, { right: 16, top: 18, ...on('BOX') }),
  menu,
]);
