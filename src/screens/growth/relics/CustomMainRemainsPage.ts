/*
 * Shows the worn core relic, the eight wheel slots around it and a list of the bag's relics, and
 * opens the dialogs that change them. The page redraws through fill, which takes a fresh sorted
 * snapshot of the bag; the list's renderer and its tap handler both index that same snapshot. The
 * dialogs for a bag relic and for the core get fill as their callback, while followBag brings in
 * changes made elsewhere. Only the red point is also worked out on its own, by a timer.
 */
import type { RelicData } from '@/config/ItemData';
import { GUIDE_ID } from '@/config/ids/guides';
import { RELIC_TYPE } from '@/config/kinds';
import { Panels } from '@/config/Panels';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Timer } from '@/foundation/Timer';
import { followBag } from '@/screens/followBag';
import { MainPageBase } from '@/screens/growth/main/MainPageBase';
import { EIGHT, numbered } from '@/screens/numbered';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import { mgrRelic, RELIC_SLOT_ID } from '@/systems/mgrRelic';
import { bestFirst } from '@/systems/rules/quality';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiList } from '@/toolkit/components/UiList';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { GRichTextField } from '@/toolkit/text/GRichTextField';
import { UiText } from '@/toolkit/text/UiText';
import { GuideManager } from '@/ui/guide/GuideManager';
import { mgrTip } from '@/ui/tips/mgrTip';
import { FguiScaleButton } from '@/ui/touch/FguiScaleButton';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { CustomRemainItems } from './CustomRemainItems';
import { showCore } from './relicLook';

/** The core relic in a wheel of eight others, and the relics in the bag. */
export class CustomMainRemainsPage extends defineView(MainPageBase, 'ui://remains/CustomMainRemainsPage', () => ({
  CC_loaderRemainCore: UiLoader,
  CC_loaderRemainCoreName: UiLoader,
  CC_loaderQualityEffect: UiLoader,
  CC_labelDesc: GRichTextField,
  CC_labelLimit: UiText,
  CC_listItems: UiList,
  ...numbered('CC_remainSlot', EIGHT, CustomRemainItems),
  CC_buttonBack: UiImage,
  CC_buttonBreakDown: UiButton,
  CC_buttonChangeCore: UiButton,
})) {
  /**
   * The list draws and taps by index into this array, so replace it and set numItems together, or
   * a cell would read the wrong relic.
   */
  private relicDatas: RelicData[] = [];

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.listItems.setVirtual();
    this.listItems.setRenderer(CustomRemainItems, (index, cell) => {
      // The undefined stands for the slot: a bag cell has none, so it skips the lock and part
      // display. The last argument asks for the upgrade mark.
      cell.fillData(this.relicDatas[index], true, undefined, true);
    });
    this.listItems.onClickItem(index => this.openBagRelic(this.relicDatas[index]));
    for (const slotId of EIGHT) {
      // The slot is looked up when the tap comes, so one registration on load stays right however
      // often the relic in it changes. An empty slot ignores the tap.
      FguiTools.registerTouchHandler(this[`remainSlot${slotId}`], event => {
        if (!event.bClicked || !mgrRelic.getRelicDataBySlot(slotId)) return;
        ViewManager.openPanel(Panels.PanelRemainWearedDetail, { slotId });
      });
    }
    // The wheel's plate must not give way under the finger.
    this.buttonBack.node.getComponent(FguiScaleButton)?.destroy();
    Timer.callLoop(1, () => this.refreshRedPoint(), this.node);
    followBag(this, () => this.fill());
    this.fill();
  }

  override onFocus(): void {
    this.fill();
    // The guide needs eight empty wheel slots, at least one relic in the bag and no play method
    // being unlocked at the moment. fill has to run first, because the bag count is read from its
    // snapshot.
    const wearsNone = EIGHT.every(slotId => !mgrRelic.getRelicDataBySlot(slotId));
    if (!wearsNone || this.relicDatas.length === 0 || mgrPlayMethod.curUnlockPlayMethod()) return;
    GuideManager.tryStartUnlessCompleted(GUIDE_ID.RELICS);
  }

  /** A tap on the wheel's plate is only counted. */
  onClickButtonBack(): void {}

  onClickButtonBreakDown(): void {
    if (this.relicDatas.length === 0) {
      mgrTip.showMsgTip('没有可以分解的遗物');
      return;
    }
    // Core relics are left out of the kinds passed on, so the bulk dialog doesn't list them;
    // PanelCoreRemains breaks those down.
    const relicTypes = Object.values(RELIC_TYPE).filter(type => type !== RELIC_TYPE.CORE);
    ViewManager.openPanel(Panels.PanelRemainsBreakDown, { relicTypes });
  }

  onClickButtonChangeCore(): void {
    ViewManager.openPanel(Panels.PanelCoreRemains, { fOnRefresh: () => this.fill() });
  }

  private fill(): void {
    // fill is handed out as a callback, so it can still be called after the page has been
    // disposed, when there is nothing left to draw on.
    if (this.isDisposed) return;
    this.relicDatas = bestFirst(mgrRelic.getAllRelics());
    this.fillCore();
    this.setPage('bEmpty', this.relicDatas.length === 0);
    this.listItems.numItems = this.relicDatas.length;
    // The slot number goes along even when the slot is empty, because the medal needs it to tell
    // an open slot from a locked one.
    for (const slotId of EIGHT)
      this[`remainSlot${slotId}`].fillData(mgrRelic.getRelicDataBySlot(slotId), false, slotId);
    this.labelLimit.text = `${this.relicDatas.length}/${mgrRelic.getMaxGridAmount()}`;
    this.refreshRedPoint();
  }

  private fillCore(): void {
    const core = mgrRelic.getRelicDataBySlot(RELIC_SLOT_ID.CORE_SLOT_1);
    if (core) {
      // The page passes itself as the display: its bound members have the names that showCore
      // writes to.
      showCore(this, core);
      return;
    }
    log.info('未穿戴核心遗物！');
    this.loaderQualityEffect.url = '';
  }

  private refreshRedPoint(): void {
    mgrTip.addRedPoint(this.buttonChangeCore, Number(mgrRelic.isHaveBetterCoreRelic()), -15, -10);
  }

  private openBagRelic(relicData: RelicData): void {
    MsgHandler.sendMsg('DO_TOUCH_BEGIN');
    const selectSlotId = mgrRelic.getSlotOf(relicData);
    ViewManager.openPanel(Panels.PanelRemainDetail, { selectSlotId, relicData, callback: () => this.fill() });
  }
}
