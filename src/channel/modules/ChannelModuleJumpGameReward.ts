import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { MsgHandler } from '@/foundation/MsgHandler';
import { ChannelModuleBase } from './ChannelModuleBase';

/** Grants what the host pays for trying another game. The bridge has already dropped what can't be granted. */
export class ChannelModuleJumpGameReward extends ChannelModuleBase {
  constructor(moduleId: string) {
    super(moduleId);
    MsgHandler.registerListener(this, BaseMsg.SDK_JUMP_OTHER_GAME_REWARD_RESULT, ({ bSuccessful, rewards }) => {
      if (!bSuccessful) return;
      FrameworkAdapter.ItemManager_addItems(rewards, 1, FrameworkAdapter.ITEM_CHANGE_REASON_JUMP_GAME_REWARD);
    });
  }
}
