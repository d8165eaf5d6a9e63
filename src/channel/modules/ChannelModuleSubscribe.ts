import { CopManager } from '@/config/CopManager';
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { secondsSince } from '@/foundation/helpers/clock';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Tools } from '@/foundation/Tools';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { UNSUPPORTED } from './ChannelModuleBase';
import { ACCOUNT_TYPE } from './ChannelModuleFollow';
import { FlaggedModule } from './gatedModules';

const DAY_SECONDS = 86400;

/** A subscription to the host's messages. It runs out on the next day, and pays each time that it is made. */
export class ChannelModuleSubscribe extends FlaggedModule {
  protected readonly flag = 'isSupportSubscribe';
  private readonly configSubscribeId = this.numberParam(0, 1);
  /** How far into the next day a subscription counts. */
  private readonly configExpirationSecond = this.numberParam(1, 64800);
  private readonly recordKey = this.calcRecordKey();
  private readonly saved = this.readRecord(this.recordKey, { lastPopTime: 0, expirationTime: 0 });

  constructor(moduleId: string) {
    super(moduleId);
    MsgHandler.registerListener(this, BaseMsg.SDK_SUBSCRIBE_SUCCESS, ({ subscribeId }) => {
      // A list of one id reads as that id.
      if (Number(subscribeId) === this.configSubscribeId) this.onSubscribed();
    });
    SdkBridgeTavoSDKV7.getFollowOfficialAccountState(ACCOUNT_TYPE.OFFICIAL);
  }

  getSubscribeId(): number {
    return this.configSubscribeId;
  }

  subscribe(): void {
    SdkBridgeTavoSDKV7.addSubscribe(this.getSubscribeId());
  }

  /** The reason why the player can't subscribe now; nothing when he can. */
  checkSubscribe(): string | undefined {
    if (!this.isSupported) return UNSUPPORTED;
    const secondsLeft = this.saved.expirationTime - Tools.time();
    // One with more time left than any can have was made on a wrong date, and must not last until that has come.
    return 0 <= secondsLeft && secondsLeft <= DAY_SECONDS + this.configExpirationSecond ? '已订阅' : undefined;
  }

  canPop(): boolean {
    if (this.checkSubscribe()) return false;
    const gap = CopManager.getNumberValue('i_subscribe_pop_cd');
    return gap === 0 || secondsSince(this.saved.lastPopTime) > gap;
  }

  override isTriggerEnabled(index: number): boolean {
    return this.canPop() && super.isTriggerEnabled(index);
  }

  override onTrigger(): void {
    this.saved.lastPopTime = Tools.time();
    this.openPanel('订阅面板未配置！');
  }

  protected override slotRefusal(): string | undefined {
    return this.checkSubscribe();
  }

  private onSubscribed(): void {
    const now = Tools.time();
    const midnight = Math.round(now - Tools.calcTimeInDay(now));
    this.saved.expirationTime = midnight + DAY_SECONDS + this.configExpirationSecond;
    this.writeRecord(this.recordKey, this.saved);
    this.grantRewards(FrameworkAdapter.ITEM_CHANGE_REASON_SUBSCRIBE);
  }

  private calcRecordKey(): string {
    return this.moduleId === 'subscribe' ? 'ChannelModuleSubscribe' : `ChannelModuleSubscribe_${this.moduleId}`;
  }

  private numberParam(index: number, fallback: number): number {
    const value = Number.parseFloat(this.row?.params[index] ?? '');
    return Number.isNaN(value) ? fallback : value;
  }
}
