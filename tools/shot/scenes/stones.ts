/*
 * Exports a table of named scenes, each a function that brings the game to one screen in one
 * state. Many are put together from two helpers: via opens a panel and taps its way on, while
 * after changes the managers' data first, so that the panel opens on the changed data. The
 * managers are shared between scenes, and nothing here undoes a change.
 */
import type { MAIN_PAGE } from '@/config/kinds';
import { Panels } from '@/config/Panels';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { takeUnit } from '@/systems/rules/units';
import { ViewManager } from '@/ui/ViewManager';
import { type Scene, step, tap } from '../scene';

/** A scene that opens a screen and then taps its way on. */
const via =
  (open: () => unknown, ...taps: string[]): Scene =>
  async () => {
    open();
    // One tap is awaited before the next, because a later target can lie on a panel that an
    // earlier tap opens.
    for (const target of taps) await tap(target);
  };

/** The same scene on a record that has been changed first. */
const after =
  (change: () => unknown, scene: Scene): Scene =>
  () => {
    // The change must be done when it returns: a promise from it would not be awaited, and the
    // scene would go on at once.
    change();
    return scene();
  };

const mainPage = (mianPage: MAIN_PAGE) => () => ViewManager.openPanel(Panels.PanelMain, { mianPage });
const runes = mainPage('RUNE_STONE');
const relics = mainPage('RELIC');
const pond = () => ViewManager.openPanel(Panels.PanelGemstone);

const FIRST_STONE = 'CC_nodeRuneStoneSlot1/CC_loaderRuneStone';
const stoneDialog = via(runes, FIRST_STONE);
const wornRelic = via(relics, 'CC_remainSlot3');
const breakDown = ['CC_buttonBreakDown', 'CC_nodeQualitySelect'];

function loseGemstones(): void {
  for (const stone of mgrGemstone.getGemstones()) takeUnit(stone);
  // Emptied key by key, so the record stays the same object for whatever already refers to it.
  for (const slotId in mgrGemstone.wearedGemstones) delete mgrGemstone.wearedGemstones[slotId];
}

/** On the page that merges, with three stones of one quality chosen. */
const onLotus = (itemId: string, ...taps: string[]) =>
  after(
    () => {
      // These three match the three taps on entry 0 of the list; the caller's own taps, such as
      // CC_buttonUseStone, follow them.
      for (let stone = 0; stone < 3; stone++) mgrGemstone.addGemstone(itemId);
    },
    via(pond, 'CC_buttonMenuMerge', ...Array(3).fill('CC_listGemstone2/0'), ...taps),
  );

export default {
  'PanelMain-rune': runes,
  'PanelMain-rune-new': after(() => {
    // Replaces the whole record: slot 2 gets a treasure of level 1, and no other slot has an
    // entry.
    mgrTreasure.wearedTreasures = { 2: { itemId: 'treasure_attack1', amount: 1, param: { level: 1 } } };
  }, runes),
  PanelRuneStoneInfoDialog: stoneDialog,
  'PanelRuneStoneInfoDialog-max': after(() => mgrTreasure._debugRuneMaxLevel(), stoneDialog),
  PanelRuneSkillInfoDialog: via(runes, FIRST_STONE, 'CC_loaderSkill2'),
  'PanelRuneSkillInfoDialog-max': after(
    () => mgrTreasure._debugRuneMaxLevel(),
    via(runes, FIRST_STONE, 'CC_loaderSkill1'),
  ),

  'PanelMain-relic': relics,
  'PanelMain-relic-new': after(() => {
    for (const relic of mgrRelic.getAllRelics()) takeUnit(relic);
    mgrRelic.wearedRelics = {};
  }, relics),
  PanelCoreRemains: via(relics, 'CC_buttonChangeCore', 'CC_listRemains/1'),
  PanelRemainDetail: via(relics, 'CC_listItems/0'),
  'PanelRemainDetail-plain': via(relics, 'CC_listItems/14'),
  PanelRemainWearedDetail: wornRelic,
  'PanelRemainWearedDetail-max': after(() => mgrRelic._debugRelicMaxLevel(), wornRelic),
  PanelRemainWearedInfo: () => {
    // Made up here and handed straight to the panel, without an entry in mgrRelic.
    const relicData = {
      itemId: 'relic_HEADWEAR_5',
      amount: 1,
      param: { uuid: 1, level: 8, attrNum: 3, charactId: 'bolt_3' },
    };
    ViewManager.openPanel(Panels.PanelRemainWearedInfo, { slotId: 2, relicData });
  },
  PanelRemainsBreakDown: via(relics, ...breakDown, 'CC_listQualitys/2'),
  'PanelRemainsBreakDown-filter': via(relics, ...breakDown),

  'PanelGemstone-new': after(loseGemstones, pond),
  'PanelGemstone-list': via(pond, 'CC_slot4'),
  'PanelGemstone-merge': onLotus('gemstoneHPSteal05', 'CC_buttonUseStone'),
  'PanelGemstone-exchange': onLotus('gemstoneHPSteal06'),
  'PanelGemstone-merge-empty': after(loseGemstones, via(pond, 'CC_buttonMenuMerge')),
  'PanelGemstone-box': via(pond, 'CC_buttonMenuBox'),
  'PanelGemstone-open': async () => {
    await via(pond, 'CC_buttonMenuBox')();
    await step(0.1);
    // Looked up only after the tap on the box menu. If no such panel is found, nothing plays and
    // the scene still ends normally.
    ViewManager.getPanelByViewName(Panels.PanelGemstone)?.effBoxOpen.play();
  },
  PanelBoxDropDetail: via(pond, 'CC_buttonMenuBox', 'CC_buttonBoxDetail'),
} satisfies Record<string, Scene>;
