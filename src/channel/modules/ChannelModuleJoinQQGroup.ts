/*
 * Asks the host for the group number at construction and for a join on demand; both answers come
 * back as messages. The number decides whether slots may show, and a join is put into the record.
 */
import { CopManager } from '@/config/CopManager';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { ChannelModuleBase } from './ChannelModuleBase';

const RECORD_KEY = 'ChannelModuleJoinQQGroup';

/** Invites the player into the game's chat group. */
export class ChannelModuleJoinQQGroup extends ChannelModuleBase {
  private readonly saved = this.readRecord(RECORD_KEY, { isJoinQQGroup: false });
  private numQQGroup = 0;

  constructor(moduleId: string) {
    super(moduleId);
    MsgHandler.registerListeners(this, {
      [BaseMsg.SDK_GET_QQ_GROUP_NUM_RESULT]: ({ numQQGroup }) => {
        this.numQQGroup = numQQGroup;
      },
      [BaseMsg.SDK_JOIN_QQ_GROUP_RESULT]: () => {
        this.saved.isJoinQQGroup = true;
        this.writeRecord(RECORD_KEY, this.saved);
      },
    });
    // Asked only after the listeners are in place, so that even an immediate answer is heard.
    SdkBridgeTavoSDKV7.getQqGroupNum();
  }

  override onTrigger(): void {
    this.joinQQGroup(1);
  }

  joinQQGroup(group: number): void {
    SdkBridgeTavoSDKV7.joinQqGroup(group);
  }

  protected override slotRefusal(): string | undefined {
    if (!CopManager.getBooleanValue('b_join_qq_group_enabled')) return 'COP未开启';
    // The number is 0 until the host answers, so slots asking earlier are refused.
    return this.numQQGroup > 0 ? undefined : '后台没有配置QQ群';
  }
}
