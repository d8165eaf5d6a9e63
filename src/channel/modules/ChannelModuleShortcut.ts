/*
 * Leads the player to a desktop shortcut, through the host's own prompt or the game's panel. The
 * constructor asks the host for the shortcut state, and the answer steers slots, triggers and the
 * way of installing. The reward flag and the day of the last trigger share one saved record.
 */
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Tools } from '@/foundation/Tools';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { isToday, UNSUPPORTED } from './ChannelModuleBase';
import { FlaggedModule } from './gatedModules';

/**
 * The host's answer is stored as it comes, so these values must match the host's numbers.
 */
enum SHORTCUT_STATE {
  CAN_ADD = 1,
  CANNOT_ADD = 2,
  ADDED = 3,
}

const RECORD_KEY = 'ChannelModuleShortcut';

/** Asks, once a day, to put the game on the desktop. Only the first success pays. */
export class ChannelModuleShortcut extends FlaggedModule {
  protected readonly flag = 'isSupportInstallShortcut';
  private readonly saved = this.readRecord(RECORD_KEY, { bRewardReceived: false, lastTriggerTime: 0 });
  /**
   * Until the host answers, the shortcut counts as addable.
   */
  private state: number = SHORTCUT_STATE.CAN_ADD;
  private bSdkHasPrompt = false;

  constructor(moduleId: string) {
    super(moduleId);
    MsgHandler.registerListeners(this, {
      [BaseMsg.SDK_GET_SHORTCUT_STATE_RESULT]: ({ state, bHasPrompt }) => {
        this.state = state;
        this.bSdkHasPrompt = bHasPrompt;
      },
      [BaseMsg.SDK_INSTALL_SHORTCUT_RESULT]: ({ bSuccessful }) => {
        // A failed install leaves the state alone, so the player can be asked again.
        if (!bSuccessful) return;
        this.recieveReward();
        this.state = SHORTCUT_STATE.ADDED;
      },
    });
    SdkBridgeTavoSDKV7.getShortcutState();
  }

  recieveReward(): void {
    // Removing the shortcut and adding it again pays nothing more.
    if (this.saved.bRewardReceived) return;
    this.saved.bRewardReceived = true;
    this.writeRecord(RECORD_KEY, this.saved);
    this.grantRewards(FrameworkAdapter.ITEM_CHANGE_REASON_SHORTCUT);
  }

  /** A host with a prompt of its own needs no panel of ours, unless that is forced. */
  installShortcut(bForce = false): void {
    // The prompt flag is false until the host answers, so an early call opens the panel.
    if (this.bSdkHasPrompt && !bForce) SdkBridgeTavoSDKV7.installShortcut();
    else this.openPanel('桌面面板未配置！');
  }

  override isTriggerEnabled(index: number): boolean {
    // Only triggers are held to once a day; slots and direct calls are not.
    const isDue = this.state === SHORTCUT_STATE.CAN_ADD && !isToday(this.saved.lastTriggerTime);
    return this.isSupported && isDue && super.isTriggerEnabled(index);
  }

  override onTrigger(): void {
    this.installShortcut();
    this.saved.lastTriggerTime = Tools.time();
    this.writeRecord(RECORD_KEY, this.saved);
  }

  protected override slotRefusal(): string | undefined {
    // Unlike the other refusals, this one makes no exception for a debug build.
    if (!this.isSupported) return UNSUPPORTED;
    if (this.state === SHORTCUT_STATE.CANNOT_ADD) return '不可添加';
    return this.state === SHORTCUT_STATE.ADDED ? '已添加' : undefined;
  }
}
