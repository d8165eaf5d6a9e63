/*
 * Shows a stored player on one popup with three pages, all filled at load from the single
 * `batchUserData` snapshot, so turning a page merely switches the controller. Worn equipment and
 * relics open detail panels that receive the snapshot's own data. Copying the uid runs in two
 * steps: the button hands it to the SDK, and the tip appears when the result message arrives.
 */
import { EQUIPMENT_PART } from '@/config/Const';
import { Panels } from '@/config/Panels';
import { BaseMsg } from '@/foundation/BaseMsg';
import { CTools } from '@/foundation/CTools';
import { MsgHandler } from '@/foundation/MsgHandler';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { dressAs, standHero } from '@/screens/figures';
import { EIGHT, NINE, numbered, THREE } from '@/screens/numbered';
import type { BatchUserData, RankUserItem } from '@/systems/data/RankUserItem';
import { RELIC_SLOT_ID } from '@/systems/mgrRelic';
import { wornUnits } from '@/systems/rules/units';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { Controller } from '@/toolkit/motion/Controller';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { CustomWearEquipment } from '../equipment/CustomWearEquipment';
import { CustomGemstoneBase } from '../gemstones/CustomGemstoneBase';
import { PetStand } from '../pets/PetStand';
import { CustomRemainItems } from '../relics/CustomRemainItems';
import { showCore } from '../relics/relicLook';
import { CustomRuneStone } from '../runes/CustomRuneStone';

export interface PanelRoleInfoContext {
  rankUserItem: RankUserItem;
}

const ROLE_INFO_PAGE = { base: 'base', relic: 'relic', gemstone: 'gemstone' };

/** Another player's hero, as a ranking has stored him. */
export class PanelRoleInfo extends defineView(PopupBase<PanelRoleInfoContext>, 'ui://playerInfo/PanelRoleInfo', () => ({
  CC_controllerPage: Controller,
  CC_labelFightPower: UiText,
  CC_labelLevel: UiText,
  CC_labelUuid: UiText,
  CC_nodeSpine: UiComponent,
  CC_loderPet: UiLoader,
  ...numbered('CC_nodePart', EIGHT, CustomWearEquipment),
  ...numbered('CC_nodeRuneStone', THREE, CustomRuneStone),
  ...numbered('CC_nodeRemain', EIGHT, CustomRemainItems),
  ...numbered('CC_slot', NINE, CustomGemstoneBase),
  CC_loaderRemainCore: UiLoader,
  CC_loaderQualityEffect: UiLoader,
  CC_labelDesc: UiText,
  CC_buttonMenuBase: UiButton,
  CC_buttonMenuRelic: UiButton,
  CC_buttonMenuGemstone: UiButton,
  CC_buttonCopy: UiButton,
})) {
  override readonly PANEL_NAME = 'PanelRoleInfo';

  /**
   * The uid may be absent from a ranking entry, so both the label and the copy button read it
   * through this getter.
   */
  private get uid(): string {
    return this.context.rankUserItem.uid ?? '';
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const snapshot = this.context.rankUserItem.batchUserData;
    this.labelFightPower.text = CTools.formatSigal2Chinese(snapshot.power);
    this.labelLevel.text = `${snapshot.level}`;
    this.labelUuid.text = `角色UID:${this.uid}`;
    this.fillEquipment(snapshot);
    this.fillFigures(snapshot);
    this.fillStones(snapshot);
    this.fillRelics(snapshot);
    // The clipboard answers by message, so success is announced here and not in the click handler;
    // a failed copy shows no tip here.
    MsgHandler.registerListeners(this, {
      [BaseMsg.SDK_SET_CLIPBOARD_DATA_RESULT]: ({ bSuccessful }) => {
        if (bSuccessful) mgrTip.showMsgTip('角色UID已复制到粘贴板');
      },
    });
  }

  onClickButtonMenuBase(): void {
    this.controllerPage.selectedPage = ROLE_INFO_PAGE.base;
  }

  onClickButtonMenuRelic(): void {
    this.controllerPage.selectedPage = ROLE_INFO_PAGE.relic;
  }

  onClickButtonMenuGemstone(): void {
    this.controllerPage.selectedPage = ROLE_INFO_PAGE.gemstone;
  }

  onClickButtonCopy(): void {
    if (this.uid) SdkBridgeTavoSDKV7.setClipboardData(this.uid);
  }

  private fillEquipment({ wearedEquipments, equipmentSlotLevels }: BatchUserData): void {
    // Cells follow the order in which EQUIPMENT_PART lists its values: index 0 goes to nodePart1,
    // index 7 to nodePart8. Reordering the enum moves the parts on screen.
    for (const [index, part] of Object.values(EQUIPMENT_PART).entries()) {
      const equipmentData = wearedEquipments[part];
      this[`nodePart${EIGHT[index]}`].fillData(part, equipmentData, equipmentSlotLevels, () => {
        // An empty part keeps its tap callback, which has no item to show and so returns.
        if (!equipmentData) return;
        ViewManager.openPanel(Panels.PanelEquipmentInfoNormal, { part, equipmentData, equipmentSlotLevels });
      });
    }
  }

  private fillFigures(snapshot: BatchUserData): void {
    dressAs(standHero(this.nodeSpine, 'right'), snapshot);
    // Pet data may be missing, and no stand is then created.
    if (snapshot.petData) new PetStand(this.loderPet).show(snapshot.petData.itemId);
  }

  private fillStones({ wearedTreasures, wearedGemstones }: BatchUserData): void {
    const runeStones = wornUnits(wearedTreasures);
    // Worn stones fill the cells in list order: two stones go to cells 1 and 2, and cell 3 is not
    // touched. The slice keeps `fillData` from getting undefined, and a fourth stone would be
    // ignored.
    for (const cell of THREE.slice(0, runeStones.length)) this[`nodeRuneStone${cell}`].fillData(runeStones[cell - 1]);
    // Unlike the rune cells, all nine gem slots are filled, empty ones too, since each cell is
    // told its slot id.
    for (const slotId of NINE) this[`slot${slotId}`].fillData(slotId, wearedGemstones[slotId]);
  }

  private fillRelics({ wearedRelics }: BatchUserData): void {
    for (const number of EIGHT) {
      const slotId = RELIC_SLOT_ID[`NORMAL_SLOT_${number}`];
      const relicData = wearedRelics[slotId];
      const cell = this[`nodeRemain${number}`];
      cell.fillData(relicData, false);
      // The handler keeps this turn's `slotId` and `relicData`, so each cell opens its own relic,
      // and a tap on an empty slot does nothing.
      FguiTools.registerTouchHandler(cell, ({ bClicked }) => {
        if (bClicked && relicData) ViewManager.openPanel(Panels.PanelRemainWearedInfo, { slotId, relicData });
      });
    }
    // The core has no cell component: the panel hands itself to `showCore`, so the bound names
    // must suit that helper.
    const core = wearedRelics[RELIC_SLOT_ID.CORE_SLOT_1];
    if (core) showCore(this, core);
    else this.loaderQualityEffect.url = '';
  }
}
