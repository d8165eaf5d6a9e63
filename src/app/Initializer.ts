/*
 * Brings the game's parts together in a single pass: the links from lower to upper layers,
 * storage, the framework, the game's own hooks and managers, and last the view classes. The order
 * carries meaning, because the framework and the game both assign their hooks to FrameworkAdapter
 * and the later assignment wins. For the same reason the framework's managers must be started
 * before some of them are switched off.
 */
import { AluManager } from '@/config/conditions/AluManager';
import { DbManager } from '@/config/DbManager';
import { Panels } from '@/config/Panels';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { RecordManager } from '@/foundation/record/RecordManager';
import { Storage } from '@/foundation/Storage';
import { bindUpperLayers } from '@/foundation/upperLayers';
import { TavoNativeControllerHtml5 } from '@/platform/bridge/TavoNativeControllerHtml5';
import { ChannelManager } from '@/platform/ChannelManager';
import { ItemManager } from '@/platform/items/ItemManager';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { GuideManager } from '@/ui/guide/GuideManager';
import { TipManager } from '@/ui/tips/TipManager';
import { ViewManager } from '@/ui/ViewManager';
import { _AutoExportView } from './_AutoExportView';
import { FrameworkInitializer } from './FrameworkInitializer';
import { gameHooks } from './gameHooks';
import { gameManagers } from './gameManagers';

/** Registers and wires every service. Nothing loads yet: that is the loading panel's work. */
export class Initializer {
  static init(): void {
    connectUpperLayers();
    Storage.init();
    FrameworkInitializer.init();
    // The game brings its own inventory, tips, conditions and save record.
    for (const manager of [ItemManager, TipManager, AluManager, RecordManager]) manager.setEnabled(false);
    Initializer.adapterFrameworkManager();
    // The game's hooks are in place by now, so an init that goes through FrameworkAdapter gets the
    // game's answer and not the framework's.
    for (const manager of gameManagers()) manager.init();
    _AutoExportView.registerViewClass();
  }

  /**
   * Replaces hooks by name. Those that gameHooks doesn't supply keep the framework's version.
   */
  static adapterFrameworkManager(): void {
    Object.assign(FrameworkAdapter, gameHooks());
  }
}

/**
 * Closing comes first: in the reverse order the main screen would be closed along with the rest.
 */
function returnToMainScreen(): void {
  ViewManager.closeAllPanels();
  ViewManager.openPanel(Panels.PanelMain);
}

/**
 * Lets the foundation reach views, tables and the platform without importing them. Each entry
 * turns to its manager only when called, which is why binding can come before any of them is
 * initialised.
 */
function connectUpperLayers(): void {
  bindUpperLayers({
    resetGuide: () => GuideManager.resetGuide(),
    reloadGuide: () => GuideManager.loadRecord(),
    returnToMainScreen,
    // One that is still loading will show the new record.
    renewMainScreen: () => ViewManager.getPanelByViewName(Panels.PanelMain)?.isResourceLoaded() && returnToMainScreen(),
    // One match among the four kinds is enough, and the later kinds are asked only if the earlier
    // ones don't know the name.
    hasView: name =>
      ViewManager.isPanelViewName(name) ||
      ViewManager.isSceneViewName(name) ||
      ViewManager.isCustomViewName(name) ||
      ViewManager.isPrefabViewName(name),
    isPanel: name => ViewManager.isPanelViewName(name),
    openPanels: () => ViewManager.getPanels(),
    findTable: tableName => DbManager.getDataBase(tableName),
    isPlatformH5: () => TavoNativeControllerHtml5.isEnabled(),
    supportsCloudSave: () => ChannelManager.baseChannelInfo.isSupportUserCloudStorage,
    requestCloudSave: question => SdkBridgeTavoSDKV7.requestGetCloudStorage(question),
    uploadCloudSave: (recordText, userData) => SdkBridgeTavoSDKV7.requestSetCloudStorage(recordText, '1', userData),
    userLogin: () => SdkBridgeTavoSDKV7.userLogin(),
    reportEvent: (eventId, detail) => StatisticalManager.commonEvent(eventId, detail),
  });
}
