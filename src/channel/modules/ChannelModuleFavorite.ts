/*
 * Sends the favourite request to the host and waits for the result as a message, which sets the
 * flag, records it and pays. Slots are refused once the flag is set, while triggers look only at
 * host support and their own row.
 */
import { DEBUG_BUILD } from '@/config/Const';
import { BaseMsg } from '@/foundation/BaseMsg';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { MsgHandler } from '@/foundation/MsgHandler';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { UNSUPPORTED } from './ChannelModuleBase';
import { FlaggedModule } from './gatedModules';

const RECORD_KEY = 'ChannelModuleFavorite';

/** Asks the host to put the game among the player's favourites. Every success pays. */
export class ChannelModuleFavorite extends FlaggedModule {
  protected readonly flag = 'isSupportFavoriteGuide';
  private isGameAdded = Boolean(FrameworkAdapter.RecordManager_getData(RECORD_KEY));

  constructor(moduleId: string) {
    super(moduleId);
    MsgHandler.registerListener(this, BaseMsg.SDK_ADD_GAME_TO_MY_FAVORITE_RESULT, ({ bSuccessful }) => {
      if (!bSuccessful) return;
      this.isGameAdded = true;
      FrameworkAdapter.RecordManager_setData(RECORD_KEY, true);
      this.grantRewards(FrameworkAdapter.ITEM_CHANGE_REASON_SHORTCUT);
    });
  }

  override isTriggerEnabled(index: number): boolean {
    // Support is checked first, so an unsupported host never gets as far as the condition and the
    // roll.
    return this.isSupported && super.isTriggerEnabled(index);
  }

  override onTrigger(): void {
    this.addGameToMyFavorite();
  }

  addGameToMyFavorite(): void {
    SdkBridgeTavoSDKV7.addGameToMyFavorite(0, '一键添加到我的小程序');
  }

  protected override slotRefusal(): string | undefined {
    // A debug build offers the slot even where the host lacks the feature.
    if (!this.isSupported && !DEBUG_BUILD) return UNSUPPORTED;
    return this.isGameAdded ? '已添加过' : undefined;
  }
}
