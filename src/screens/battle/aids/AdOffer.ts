import { watchAd } from '@/screens/watchAd';
import { PanelBase } from '@/ui/view/PanelBase';

export interface AdOfferContext {
  /** True when an ad was watched, false when the player declined. An ad may still end after that. */
  useAdCallback(bWatched: boolean): void;
}

/** What one ad buys of an aid. */
const BOUGHT_SECONDS = 600;

/** A dialog that offers ten minutes of an aid for a rewarded ad. */
export abstract class AdOffer extends PanelBase<AdOfferContext> {
  protected abstract readonly adEventId: string;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.onAdUiShow(this.adEventId);
  }

  onClickButtonAd(): void {
    watchAd(this.adEventId, () => this.answer(true));
  }

  onClickButtonNo(): void {
    this.answer(false);
  }

  /** Stores the bought time and counts the ad. */
  protected abstract grant(seconds: number): void;

  private answer(bWatched: boolean): void {
    this.close();
    if (bWatched) this.grant(BOUGHT_SECONDS);
    this.context.useAdCallback(bWatched);
  }
}
