/*
 * Keeps two records about where the game runs, channelInfo and baseChannelInfo, which start from
 * defaults and are filled in when the host's answers come over the message bus. init asks for the
 * base record and sets up the listeners; each answer is stored and then announced to the rest of
 * the game with a further message. onLoad turns the rows of channel_module_db into modules, using
 * classes registered beforehand, and slots reach their module through its id. The back key has no
 * effect until channelInfo has arrived, because that record decides who handles the exit.
 */
import { db } from '@/config/db';
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter, type Prompt } from '@/foundation/FrameworkAdapter';
import { Global } from '@/foundation/Global';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Manager } from '@/foundation/managers/Manager';
import { listenToBackKey } from './channel/backKey';
import { ChannelName, createBaseChannelInfo, createChannelInfo } from './channel/ChannelInfo';
import type { ChannelModule, ChannelModuleClass, ChannelSlot } from './channel/ChannelModule';
import { SdkBridgeTavoSDKV7 } from './SdkBridgeTavoSDKV7';

/** Knows the channel that the game runs in and what it supports, holds its feature modules, and answers the back key. */
export class ChannelManager extends Manager {
  protected static override readonly bRequired = true;
  static channelInfo = createChannelInfo();
  static baseChannelInfo = createBaseChannelInfo();
  static bBaseChannelInfoReceiced = false;
  static bReceivedChannelInfoResult = false;
  static bDebugWhiteUser = false;
  static numQQGroup = 0;
  static DEBUG_VIEW = false;
  /**
   * Not emptied by init, unlike modules, so classes registered before init stay known.
   */
  private static moduleClassName_2_moduleClass = new Map<string, ChannelModuleClass>();
  private static modules = new Map<string, ChannelModule>();
  private static exitPrompt?: Prompt | null;

  static override init(): void {
    super.init();
    this.channelInfo = createChannelInfo();
    this.baseChannelInfo = createBaseChannelInfo();
    this.bBaseChannelInfoReceiced = false;
    this.bReceivedChannelInfoResult = false;
    this.bDebugWhiteUser = false;
    this.numQQGroup = 0;
    this.DEBUG_VIEW = Global.B_DEV_MODE;
    this.modules.clear();
    this.exitPrompt = null;

    SdkBridgeTavoSDKV7.requestBaseChannelInfo();
    MsgHandler.registerListeners(this, {
      [BaseMsg.SDK_LIFE_CYCLE]: ({ lifeCycle }) => lifeCycle === 'onBackPressed' && this.onClickBack(),
      [BaseMsg._tavoframework_inner_ChannelManager_setChannelInfo]: info => {
        // Merges into the existing record: a field absent from info keeps its value, while a
        // nested one such as payInfo is replaced whole. With { isPayEnabled: true }, channelName
        // stays as it was.
        Object.assign(this.channelInfo, info);
        MsgHandler.sendMsg(BaseMsg.SDK_CHANNEL_INFO_RESULT);
        this.bReceivedChannelInfoResult = true;
      },
      [BaseMsg._tavoframework_inner_ChannelManager_setBaseChannelInfo]: info => {
        // The flag and the fields are both set before the message goes out, so its listeners can
        // read them.
        this.bBaseChannelInfoReceiced = true;
        Object.assign(this.baseChannelInfo, info);
        MsgHandler.sendMsg(BaseMsg.SDK_BASE_CHANNEL_INFO_CHANGED);
      },
      [BaseMsg._tavoframework_inner_ChannelManager_setDebugWhiteUser]: isWhiteUser => {
        this.bDebugWhiteUser = isWhiteUser;
        MsgHandler.sendMsg(BaseMsg.SDK_CHECK_DEBUG_WHITE_USER_RESULT, { isWhiteUser });
      },
      [BaseMsg._tavoframework_inner_ChannelManager_setNumQQGroup]: numQQGroup => {
        this.numQQGroup = numQQGroup;
        MsgHandler.sendMsg(BaseMsg.SDK_GET_QQ_GROUP_NUM_RESULT, { numQQGroup });
      },
    });
    // A press can come from the host's life cycle message or from this listener; both end in
    // onClickBack.
    listenToBackKey(() => this.onClickBack());
  }

  /**
   * Must run before onLoad, which looks classes up by the moduleClassName of each row. Registering
   * a name twice keeps the later class.
   */
  static reigsterModuleClass(className: string, moduleClass: ChannelModuleClass): void {
    this.moduleClassName_2_moduleClass.set(className, moduleClass);
  }

  /** Builds the modules. They are not built again when the save record is reset. */
  static override onLoad(): void {
    this.modules.clear();
    db.foreach_from_channel_module_db((_key, { id, moduleClassName }) => {
      const Module = this.moduleClassName_2_moduleClass.get(moduleClassName);
      // An unknown class costs only its own row: the loop goes on, and getModule later answers
      // undefined for that id.
      if (Module) this.modules.set(id, new Module(id));
      else log.warn('ChannelManager module[%s] class not found!', moduleClassName);
    });
  }

  static getModule(moduleId: string): ChannelModule | undefined {
    return this.modules.get(moduleId);
  }

  static triggerModule(moduleId: string, argument: unknown = null): void {
    this.getModule(moduleId)?.trigger(argument);
  }

  /** The reason why the slot may not show; nothing when it may. */
  static checkSlotEnabled(slot: ChannelSlot, bIgnoreRatio?: boolean): string | undefined {
    const module = this.getModule(slot.getModuleId());
    // A missing module is itself a reason, so its slot stays hidden instead of causing an error.
    return module ? module.checkSlotEnabled(slot, bIgnoreRatio) : '模块未找到';
  }

  static isSlotEnabled(slot: ChannelSlot, bIgnoreRatio?: boolean): boolean {
    // Undefined and an empty text both count as enabled, since any non-empty reason blocks the
    // slot.
    return !this.checkSlotEnabled(slot, bIgnoreRatio);
  }

  /**
   * This and the three hooks below do nothing for a slot whose module was not built.
   */
  static onSlotLoad(slot: ChannelSlot): void {
    this.getModule(slot.getModuleId())?.onSlotLoad(slot);
  }

  static onSlotDestroy(slot: ChannelSlot): void {
    this.getModule(slot.getModuleId())?.onSlotDestroy(slot);
  }

  static onSlotFocus(slot: ChannelSlot): void {
    this.getModule(slot.getModuleId())?.onSlotFocus(slot);
  }

  static onSlotUnFocus(slot: ChannelSlot): void {
    this.getModule(slot.getModuleId())?.onSlotUnFocus(slot);
  }

  static isShowDebugSlotView(): boolean {
    return this.DEBUG_VIEW;
  }

  /** The back key asks whether to leave the game; pressed again, it takes the question back. */
  static onClickBack(): void {
    if (!this.bReceivedChannelInfoResult) return;
    // Here the host is told to exit at once, and the game shows no question of its own.
    if (this.channelInfo.isThirdExit) {
      SdkBridgeTavoSDKV7.thirdExitGame();
      return;
    }
    // A prompt that is already closing no longer counts, so a press during that time asks anew.
    // The first press opens the question, the second closes it and the third opens a new one.
    if (this.exitPrompt && !this.exitPrompt.bClosing) {
      this.exitPrompt.close();
      return;
    }
    // Each text falls back on its own, and because of || an empty one does so too.
    const [title, content, stay, leave] = FrameworkAdapter.ChannelManager_getExitGamePromptTexts();
    this.exitPrompt = FrameworkAdapter.TipManager_alertPrompt2(
      title || '提示',
      content || '是否退出游戏',
      stay || '取消',
      leave || '退出游戏',
      null,
      () => SdkBridgeTavoSDKV7.thirdExitGame(),
    );
  }

  static getChannelName(): string {
    return this.channelInfo.channelName || ChannelName.debug;
  }

  static getCustomerServiceInfo(): string {
    return this.channelInfo.customerServiceInfo;
  }

  static isPayIdEnabled(payId: string | number): boolean {
    // Needs both the general switch and an entry of its own in payInfo; the entry's content is not
    // looked at. Object keys are texts, so 6 and '6' give the same answer.
    return this.channelInfo.isPayEnabled && Object.hasOwn(this.channelInfo.payInfo, payId);
  }

  /**
   * As arrow functions in static fields, these checks keep `this` bound to the class and can be
   * handed over as callbacks. They read channelInfo at call time, so their answers can change once
   * the host has replied.
   */
  static isChannel = (name: ChannelName) => this.channelInfo.channelName === name;
  static isChannel4399 = () => this.isChannel(ChannelName.game4399);
  static isChannelBaidu = () => this.isChannel(ChannelName.baidu);
  static isChannelFunHeadline = () => this.isChannel(ChannelName.funheadline);
  static isChannelPlatformToutiao = () => this.isChannel(ChannelName.toutiao);
  static isChannelPlatformDouyin = () => this.isChannel(ChannelName.douyin);
  static isChannelIqiyi = () => this.isChannel(ChannelName.iqiyi);
  static isChannelKaixin = () => this.isChannel(ChannelName.kaixin);
  static isChannelOppo = () => this.isChannel(ChannelName.oppo);
  static isChannelQQ = () => this.isChannel(ChannelName.qq);
  static isChannelVivo = () => this.isChannel(ChannelName.vivo);
  static isChannelWeixin = () => this.isChannel(ChannelName.weixin);
  static isChannelXiaomi = () => this.isChannel(ChannelName.xiaomi);
  static isChannelUc = () => this.isChannel(ChannelName.uc);
  static isChannelHuawei = () => this.isChannel(ChannelName.huawei);
  static isChannelKuaiShou = () => this.isChannel(ChannelName.kuaishou);
  static isChannelBiliBili = () => this.isChannel(ChannelName.bilibili);
  /**
   * Asks the base record, which is filled by a different message from the one behind the checks
   * above.
   */
  static isChannelHeadline = () => this.baseChannelInfo.channelName === 'headline';

  static override _runInspection(): boolean {
    const place = { moduleId: 'S', viewName: 'S', ratioCopId: 'S', ratioCopIndex: 'I' };
    const views = { slotMode: 'I', slotUiViewName: 'S', panelViewName: 'S' };
    const module = { id: 'S', name: 'S', moduleClassName: 'S', rewards: 'SIA' };
    // Views named in the table are inspected at warning level, and empty names are dropped first.
    // Building an object from the pairs leaves each view name in it once.
    const optionalViews = Object.values(db.get_channel_module_db())
      .flatMap(row => [row.slotUiViewName, row.panelViewName])
      .filter(Boolean)
      .map(viewName => [viewName, this.LOG_LEVEL_WARN]);
    // The array is built in full before every() looks at it, so a failed check does not keep the
    // later ones from running.
    return [
      this._inspectionDb('channel_module_db', 'm', { ...module, ...views }),
      this._inspectionDb('channel_slot_db', 'mm', place),
      this._inspectionDb('channel_trigger_db', 'ma', { ...place, viewEventUrl: 'S', condition: 'S' }),
      this._inspectionView({ CustomChannelSlot: this.LOG_LEVEL_ERROR, ...Object.fromEntries(optionalViews) }),
    ].every(Boolean);
  }
}
