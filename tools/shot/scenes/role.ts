/*
 * Shows the main page of the hero and the panels that open over it, from equipment details to
 * rewards and merging. Nearly all scenes go through one opener that waits for the page to be
 * built, and a wrapper then runs the actual scene on top. Changes to records or stock come before
 * the page opens where it has to show them from the start. Tap paths name their panel, which tells
 * apart nodes of the page and of a panel above it.
 */
import { ITEM_ID } from '@/config/Const';
import { GUIDE_ID } from '@/config/ids/guides';
import { Panels } from '@/config/Panels';
import { Storage } from '@/foundation/Storage';
import { offerPaidLevelUp } from '@/screens/growth/role/levelUp';
import { mgrEquipment } from '@/systems/mgrEquipment';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrGemstone } from '@/systems/mgrGemstone';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPet } from '@/systems/mgrPet';
import { mgrRelic } from '@/systems/mgrRelic';
import { mgrRole } from '@/systems/mgrRole';
import { mgrWing } from '@/systems/mgrWing';
import { GuideManager } from '@/ui/guide/GuideManager';
import { mgrTip } from '@/ui/tips/mgrTip';
import { ViewManager } from '@/ui/ViewManager';
import { type Scene, step, tap, until } from '../scene';

const FEATHER = '32';

async function openMain(): Promise<void> {
  // The guide is marked as done before the page opens, so that it does not start over the picture.
  GuideManager.manualMarkComplete(GUIDE_ID.BREAK_DOWN);
  ViewManager.openPanel(Panels.PanelMain);
  // The wait ends when the first equipment slot can be found, so that the scenes can tap on the
  // page at once.
  await until(() => ViewManager.findNode('view://CustomMainPlayerPage/nodePart1'));
}

const overMain = (scene: Scene) => async () => {
  await openMain();
  await scene();
};

export default {
  PanelMain: openMain,
  async 'PanelMain-new'() {
    // Every manager in the list gets an empty record and reloads it, which turns the player into a
    // new one before anything is shown.
    for (const manager of [mgrItems, mgrRole, mgrEquipment, mgrRelic, mgrPet, mgrWing, mgrGameStage]) {
      Storage.setData(manager.RECORD_KEY, {});
      manager.loadRecord();
    }
    // The coins have to come after the reset, which would wipe them with the rest of the items.
    mgrItems.addItemAmount(ITEM_ID.COIN, 860);
    await openMain();
    await tap('PanelMain/CC_buttonMaterial');
    await step(4.5);
  },
  PanelEquipmentDetail: overMain(() => tap('PanelMain/CC_listEquips/2')),
  PanelEquipmentInfo: overMain(() => tap('PanelMain/CC_nodePart1')),
  'PanelEquipmentInfo-success': overMain(async () => {
    await tap('PanelMain/CC_nodePart1');
    await tap('PanelEquipmentInfo/CC_buttonUpgrade');
  }),
  'PanelMain-ad'() {
    // Adding the negative of the present amount brings it to zero: with 7 in stock, 7 are taken
    // away.
    mgrItems.addItemAmount(ITEM_ID.FREE_LEVEL_UP, -mgrItems.getItemAmount(ITEM_ID.FREE_LEVEL_UP));
    return openMain();
  },
  'PanelEquipmentInfo-max': overMain(() => {
    mgrEquipment._debugEquipmentMaxLevel();
    return tap('PanelMain/CC_nodePart2');
  }),
  PanelEquipmentInfoNormal: overMain(() =>
    ViewManager.openPanel(Panels.PanelEquipmentInfoNormal, {
      part: 'WEAPON',
      equipmentData: { itemId: 'equip_WEAPON_7_5', amount: 1, param: { uuid: 1, level: 46 } },
      equipmentSlotLevels: { WEAPON: 15 },
    }),
  ),
  PanelRoleLevelUp: overMain(offerPaidLevelUp),
  PanelPlayerAttributeDetail: overMain(() => tap('PanelMain/CC_buttonDetail')),
  PanelGetItemDialog: overMain(() => {
    // Number-like keys come out in ascending order and as text, with pet_egg_2 last. That gives
    // the item ids in the form the tips take and fixes the order of the list.
    const amounts = { 2: 8600, 11: 30, 16: 2, 18: 1, 27: 5, [FEATHER]: 12, pet_egg_2: 1 };
    mgrTip.addGotItemTips(Object.entries(amounts).map(([itemId, amount]) => ({ itemId, amount })));
  }),
  PanelItemDetail: overMain(() => ViewManager.openPanel(Panels.PanelItemDetail, { itemId: FEATHER })),
  PanelItemMerge: overMain(() => ViewManager.openPanel(Panels.PanelItemMerge, { itemId: FEATHER })),
  PanelMergeSuccess: overMain(() =>
    ViewManager.openPanel(Panels.PanelMergeSuccess, { itemData: mgrGemstone.getGemstones()[0] }),
  ),
} satisfies Record<string, Scene>;
