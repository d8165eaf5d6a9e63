// Modules for which the host draws something over the game, at the place of their slot.
import { screen } from '@/engine/screen';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { Timer } from '@/foundation/Timer';
import { Tools } from '@/foundation/Tools';
import type { ChannelSlot } from '@/platform/channel/ChannelModule';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { ViewManager } from '@/ui/ViewManager';
import { FlaggedModule } from './gatedModules';

const PLACEMENT_DELAY = 0.1;
const FIRST_STYLE_AD = 4001;

/** A slot's upper left corner and its size, in fractions of the whole screen. Overlays are square. */
interface Place {
  left: number;
  top: number;
  width: number;
  height: number;
}

function placeOf(slot: ChannelSlot): Place {
  const { fullWidth, fullHeight } = ViewManager;
  const { x, y } = slot.localToGlobal();
  return { left: x / fullWidth, top: y / fullHeight, width: slot.width / fullWidth, height: slot.width / fullHeight };
}

/** A module has one overlay, which follows the slot that was enabled last. */
abstract class OverlayModule extends FlaggedModule {
  private delayTimer?: Timer;
  private slot: ChannelSlot | null = null;
  private bShown = false;

  constructor(moduleId: string) {
    super(moduleId);
    MsgHandler.registerListener(this, BaseMsg.VIEW_MANAGER_RESULATION_CHANGED, () => this.showAgain());
  }

  override onSlotEnabled(slot: ChannelSlot): void {
    this.slot = slot;
    this.delayTimer?.stop();
    this.delayTimer = Timer.callLater(PLACEMENT_DELAY, () => {
      if (slot.isDisposed) return;
      this.bShown = true;
      this.show(placeOf(slot), slot);
    });
  }

  override onSlotDisabled(slot: ChannelSlot): void {
    this.slot = null;
    this.bShown = false;
    this.delayTimer?.stop();
    this.hide(slot);
  }

  /** In another window the slot lies elsewhere. While that is dragged, the overlay waits for its last size. */
  private showAgain(): void {
    const { slot, bShown } = this;
    if (!slot) return;
    if (bShown) this.hide(slot);
    this.bShown = false;
    this.onSlotEnabled(slot);
  }

  protected abstract show(place: Place, slot: ChannelSlot): void;
  protected abstract hide(slot: ChannelSlot): void;
}

export class ChannelModuleChannelMoreGameSingle extends OverlayModule {
  protected readonly flag = 'isSupportChannelMoreGame';

  protected show({ left, top }: Place): void {
    SdkBridgeTavoSDKV7.showChannelMoreGame('single', left, top);
  }

  protected hide(): void {
    SdkBridgeTavoSDKV7.hideChannelMoreGame();
  }
}

/** The slot's custom data names the host's button. */
export class ChannelModuleGameClub extends OverlayModule {
  protected readonly flag = 'isSupportWXGameClub';

  protected show({ left, top, width, height }: Place, slot: ChannelSlot): void {
    SdkBridgeTavoSDKV7.wxShowGameClubButton(left, top, width, height, slot.userData || 'default');
  }

  protected hide(slot: ChannelSlot): void {
    SdkBridgeTavoSDKV7.wxHideGameClubButton(slot.userData || 'default');
  }
}

export class ChannelModuleGridAd extends OverlayModule {
  protected readonly flag = 'isSupportGridAd';

  protected show({ left, top }: Place, slot: ChannelSlot): void {
    SdkBridgeTavoSDKV7.openGrid(left, 1 - top, slot.getOwnerViewName());
  }

  protected hide(): void {
    SdkBridgeTavoSDKV7.closeGridAd();
  }
}

export class ChannelModuleRecommendation extends OverlayModule {
  protected readonly flag = 'isSupportRecommendationBtn';

  protected show({ left, top }: Place): void {
    const { width, height } = screen.frameSize;
    SdkBridgeTavoSDKV7.openCrossRecommend(Tools.clampf(left, 0, 1) * width, Tools.clampf(top, 0, 1) * height);
  }

  protected hide(): void {
    SdkBridgeTavoSDKV7.closeCrossRecommend();
  }
}

export class ChannelModuleStyleAd extends OverlayModule {
  protected readonly flag = null;

  /** Each element of the ratio switch stands for one of the host's ads. */
  getAdvId(slot: ChannelSlot): string | undefined {
    const row = this.rowOfSlot(slot);
    return row && String(FIRST_STYLE_AD + row.ratioCopIndex);
  }

  protected show({ left, top, width, height }: Place, slot: ChannelSlot): void {
    const advId = this.getAdvId(slot);
    if (advId) SdkBridgeTavoSDKV7.openAdv(advId, null, null, { x: left, y: 1 - top, width, height });
  }

  protected hide(slot: ChannelSlot): void {
    const advId = this.getAdvId(slot);
    if (advId) SdkBridgeTavoSDKV7.closeAdv(advId);
  }
}
