/*
 * Starts the framework's managers, registers the channel's module classes, and then fills the
 * hooks of FrameworkAdapter, through which other code reaches items, records, tips, guides and
 * ads. The hooks are functions that turn to their manager when called, so filling them runs none
 * of them. Initializer calls init first and later assigns the game's hooks to the same object, so
 * a hook of the same name is replaced and the rest stay as set here.
 */
import { channelModuleClasses } from '@/channel/moduleClasses';
import { CopManager } from '@/config/CopManager';
import { AluManager } from '@/config/conditions/AluManager';
import { screen } from '@/engine/screen';
import { FrameworkAdapter, type SafeArea } from '@/foundation/FrameworkAdapter';
import { RecordManager } from '@/foundation/record/RecordManager';
import { TaskManager } from '@/foundation/tasks/TaskManager';
import { AdManager } from '@/platform/AdManager';
import { ChannelManager } from '@/platform/ChannelManager';
import { ItemManager } from '@/platform/items/ItemManager';
import { NativeBridge } from '@/platform/NativeBridge';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { Guide } from '@/ui/guide/Guide';
import { GuideManager } from '@/ui/guide/GuideManager';
import { TipManager } from '@/ui/tips/TipManager';
import { ViewManager } from '@/ui/ViewManager';

/** Brings up the framework's services. Its managers later load in this order. */
export class FrameworkInitializer {
  static init(): void {
    FrameworkAdapter.init();
    CopManager.init();
    RecordManager.init();
    // A function rather than the value: bInited is read whenever the bridge asks, not once at this
    // moment.
    NativeBridge.init(() => ViewManager.bInited);
    TipManager.init();
    AluManager.init();
    ItemManager.init();
    GuideManager.init();
    SdkBridgeTavoSDKV7.init();
    ChannelManager.init();
    // Each key of the list is the name its class is registered under, so renaming a key renames
    // the module.
    for (const [className, moduleClass] of Object.entries(channelModuleClasses())) {
      ChannelManager.reigsterModuleClass(className, moduleClass);
    }
    StatisticalManager.init();
    AdManager.init();
    FrameworkInitializer.adapterFrameworkManager();
  }

  /** Points every hook at the framework's own managers. */
  static adapterFrameworkManager(): void {
    // Partial lets a hook be left out. Object.assign then leaves alone whatever FrameworkAdapter
    // already holds under that name.
    const hooks: Partial<typeof FrameworkAdapter> = {
      ItemManager_addItemAmount: (...change) => ItemManager.addItemAmount(...change),
      ItemManager_subItemAmount: (...change) => ItemManager.subItemAmount(...change),
      ItemManager_getItemAmount: itemId => ItemManager.getItemAmount(itemId),
      ItemManager_addItems: (...change) => ItemManager.addItems(...change),
      ItemManager_subItems: (...change) => ItemManager.subItems(...change),
      ItemManager_openItemBox: boxId => ItemManager.openItemBox(boxId),
      ItemManager_openItemBoxs: boxIds => ItemManager.openItemBoxs(boxIds),
      ItemManager_isBoxContentEnabeld: () => true,

      // Turns null into undefined, so a caller has one kind of absence to test for. Stored values
      // such as 0, false or an empty text pass through unchanged.
      RecordManager_getData: <Value>(key: string) => RecordManager.getData<Value>(key) ?? undefined,
      RecordManager_setData: (key, value) => RecordManager.setData(key, value),

      TipManager_showMsgTip: (...tip) => TipManager.showMsgTip(...tip),
      TipManager_alertPrompt: (...prompt) => TipManager.alertPrompt(...prompt),
      TipManager_alertPrompt2: (...prompt) => TipManager.alertPrompt2(...prompt),
      TipManager_alertPrompt3: (...prompt) => TipManager.alertPrompt3(...prompt),
      TipManager_showPicker: (...picker) => TipManager.showPicker(...picker),

      GuideManager_hasGuideRunning: () => GuideManager.hasGuideRunning(),
      Guide_new: guideId => new Guide(guideId),
      TaskManager_new: () => new TaskManager(),
      ChannelManager_getExitGamePromptTexts: () => [],
      PanelBase_isShadowEnabled: () => true,
      getSafeAreaRect,

      // Fixed counts: one remains and none can be skipped, however often the two reduce hooks are
      // called.
      AdManager_getRemainCount: () => 1,
      AdManager_reduceRemainCount: () => {},
      AdManager_getSkipCount: () => 0,
      AdManager_reduceSkipCount: () => {},
    };
    Object.assign(FrameworkAdapter, hooks);
  }
}

/** The part of the design area that no notch and no bar covers, from its upper left corner. */
function getSafeAreaRect(): SafeArea {
  const { width, height, fullWidth, fullHeight } = ViewManager;
  const { top, right, bottom, left } = screen.safeInsets;
  // The design area lies in the middle of the screen, so the margin around it takes up an inset first.
  const covered = (pixels: number, spare: number) => Math.max(0, pixels / screen.scale - spare / 2);
  // The results are edges, not sizes, in units of the design area. With height 1280, fullHeight
  // 1400, scale 2 and a top inset of 200 pixels, the inset is 100 units, the margin above takes 60
  // of them, and y is 40. A bottom inset of 0 would give -60, which is raised to 0, so yMax stays
  // 1280.
  return {
    x: covered(left, fullWidth - width),
    y: covered(top, fullHeight - height),
    xMax: width - covered(right, fullWidth - width),
    yMax: height - covered(bottom, fullHeight - height),
  };
}
