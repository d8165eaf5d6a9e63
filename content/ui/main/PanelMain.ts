/*
 * Builds a panel with a root node for content and a row of tabs along the foot. TABS is the source
 * for the tabs, the plate behind the chosen one and the dividers, and its order decides where each
 * lies. The controller `page` on the menu node ties them together: its page moves the plate and
 * hides the dividers beside it.
 */
import { MAIN_PAGE, type PLAY_METHOD } from '@/config/kinds';
import playMethods from '../../tables/play_method_db';
import { bottomBar, pageTab, tabPlate } from '../kit/buttons';
import { entrance, fadeIn, swing } from '../kit/motion';
import { component, graph, group, image, loader, panel, text } from '../kit/objects';
import { color, common, outlined } from '../kit/style';
import { ENTRY_PLACES } from '../mainPlayer/places';

interface Tab {
  name: string;
  page: MAIN_PAGE;
  title: string;
  icon: string;
  /**
   * `controller` must be among those the panel declares at the end; `method` picks the table row
   * whose unlock text the label shows.
   */
  lock?: { controller: string; label: string; method: PLAY_METHOD };
  /** The code hangs the badge from the tab's upper right corner, so the size decides where that lands. */
  size?: [number, number];
}

const TABS: Tab[] = [
  { name: 'CC_imageRole', page: 'ROLE', title: '角色', icon: 'hero' },
  {
    name: 'CC_imageRune',
    page: 'RUNE_STONE',
    title: '符石',
    icon: 'rune',
    lock: { controller: 'CC_runeLock', label: 'CC_labelUnlock1', method: 'RUNE' },
  },
  {
    name: 'CC_imageCamp',
    page: 'CAMP',
    title: '营地',
    icon: 'camp',
    lock: { controller: 'CC_campLock', label: 'CC_labelUnlock2', method: 'CLOSET' },
  },
  {
    name: 'CC_imageRelic',
    page: 'RELIC',
    title: '遗物',
    icon: 'relic',
    lock: { controller: 'CC_relicLock', label: 'CC_labelUnlock3', method: 'RELIC' },
    size: [110, 108],
  },
  { name: 'CC_imageFight', page: 'STAGE', title: '关卡', icon: 'stages' },
];

const STEP = 144;
const LOCK = ['lock', 'unlock'];
/**
 * Index 2 is the middle of five tabs, so index 0 gives -288 and index 4 gives 288.
 */
const across = (index: number) => (index - 2) * STEP;

const tab = ({ name, page, title, icon, lock, size = [120, 128] }: Tab, index: number) =>
  component(name, { size, centerX: across(index), bottom: 0, pivot: 0.5 }, [
    pageTab('', title, common(`tab-${icon}`), {
      centerX: 0,
      chosen: ['page', page],
      sharesPlate: true,
      show: lock && { [lock.controller]: 'unlock' },
    }),
    lock &&
      group('', { size: [132, 112], centerX: 0, bottom: 0, show: { [lock.controller]: 'lock' } }, [
        image('', `ui://main/locked-${icon}`, { size: 64, centerX: -4, midY: 39 }),
        image('', common('padlock'), { width: 38, centerX: 22, midY: 47 }),
        text(lock.label, playMethods[lock.method].unlockDesc.replace('通关', ''), {
          ...outlined(19, color.quiet),
          centerX: 0,
          midY: 90,
        }),
      ]),
  ]);

/**
 * Stands halfway between a tab and the next: index 0 gives -288 + 72 = -216. It reads TABS[index +
 * 1], so the last tab must not get one.
 */
const divider = (index: number) =>
  graph('', {
    size: [3, 72],
    centerX: across(index) + STEP / 2,
    top: 22,
    color: color.lacquerLight,
    pages: { page: { [TABS[index].page]: { visible: false }, [TABS[index + 1].page]: { visible: false } } },
  });

/**
 * `dx` counts from the plate's own place in the middle, so it can reuse the tabs' offsets.
 */
const plate = tabPlate({
  centerX: 0,
  width: 132,
  pages: { page: Object.fromEntries(TABS.map(({ page }, index) => [page, { dx: across(index) }])) },
  slide: 0.15,
});

/**
 * In the bar, the plate comes before the tabs so that it lies beneath them. The finger's 286 puts
 * it over the last tab, at 288, and it takes no touches.
 */
export default panel({ controllers: { CC_runeLock: LOCK, CC_campLock: LOCK, CC_relicLock: LOCK } }, [
  graph('', { fill: -200, color: color.lacquerDark }),
  component('CC_nodeRoot', { fill: true }),
  group('CC_nodeGemstoneFlyPos', { ...ENTRY_PLACES.gemstone, pivot: 0.5 }),
  group('CC_nodePetFlyPos', { ...ENTRY_PLACES.pet, pivot: 0.5 }),
  group('CC_nodeMenu', { left: 0, right: 0, bottom: 0, height: 112, controllers: { page: Object.values(MAIN_PAGE) } }, [
    bottomBar([[0, 1, 2, 3].map(divider), plate, TABS.map(tab)]),
  ]),
  group('CC_nodeGuideFinger', { size: 344, centerX: 286, bottom: -64, touchable: false }, [
    image('', 'ui://guide/finger', {
      rotation: 152,
      pivot: 0.5,
      motion: [entrance(fadeIn()), swing({ dx: 0, dy: 0 }, { dx: -7, dy: -13 }, 0.66)],
    }),
  ]),
  loader('CC_loaderNewIcon', { size: 200, anchor: true, visible: false }),
]);
