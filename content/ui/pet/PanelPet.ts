/*
 * Assembles the pet panel from pages built in other modules and a bottom bar of tabs.
 * CC_controllerPage decides which pages show. The other controllers are declared here too, though
 * the pages are what react to them.
 */
import { backButton, bottomBar, pageTab } from '../kit/buttons';
import { glide, transition } from '../kit/motion';
import { type Child, FLAG, group, panel } from '../kit/objects';
import { hatchPage } from './coop';
import { wheelPage } from './fair';
import { cultivatePage, emptyYard, yardScene } from './yard';

/**
 * One scene can serve several pages: the yard shows for both NONE and CULTIVATE, with a different
 * layer on top.
 */
const onPages = (pages: string[], children: Child) => group('', { show: { CC_controllerPage: pages } }, [children]);

/**
 * `page` must be one of the names in CC_controllerPage, or the tab never looks chosen.
 */
const menuTab = (name: string, title: string, icon: string, page: string, centerX: number) =>
  pageTab(name, title, `art/items/${icon}`, { chosen: ['CC_controllerPage', page], width: 168, centerX });

/**
 * `level` is the row in the nameplate of yard.ts that holds the level number.
 */
export default panel(
  {
    controllers: {
      CC_controllerPage: ['NONE', 'HATCH', 'CULTIVATE', 'TURNTABLE'],
      CC_ctrlTenHatch: FLAG,
      CC_ctrlSkipHatch: FLAG,
      CC_ctrlHen: ['calm', 'peeking', 'startled'],
      CC_controllerFollow: FLAG,
      CC_ctrlUpgradeEnough: FLAG,
      CC_ctrlUpStarEnough: FLAG,
      CC_ctrlUpgradeState: ['upgrade', 'upStar', 'max'],
    },
    transitions: [transition('CC_transitionGrow', { level: glide({ scale: 1.4 }, { scale: 1 }, 0.3, 0, 'backOut') })],
  },
  [
    onPages(['NONE', 'CULTIVATE'], yardScene),
    onPages(['NONE'], emptyYard),
    onPages(['CULTIVATE'], cultivatePage),
    onPages(['HATCH'], hatchPage),
    onPages(['TURNTABLE'], wheelPage),
    bottomBar([
      backButton('CC_buttonBack', { left: 26, top: 20 }),
      menuTab('CC_buttonMenuHatch', '孵化', 'item-pet-egg-1', 'HATCH', -137),
      menuTab('CC_buttonMenuCultivate', '培养', 'item-pet-panda', 'CULTIVATE', 62),
      menuTab('CC_buttonMenuTurntable', '转盘', 'item-pet-coin', 'TURNTABLE', 261),
    ]),
  ],
);
