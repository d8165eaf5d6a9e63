/*
 * Handles the subscription to the host's feed and its single reward. The host knows whether the
 * player is subscribed, and mgrGame whether the reward was taken, so the page is worked out from
 * both. After each subscribe answer and each claim, the status is asked for again rather than
 * assumed.
 */
import { ITEM_ID } from '@/config/Const';
import { db } from '@/config/db';
import type { HostData } from '@/platform/bridge/SdkLink';
import { succeeded, textOf } from '@/platform/results/fields';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { FEED_SCENE, mgrGame, NOT_SUBSCRIBED } from '@/systems/mgrGame';
import { grantWithTip } from '@/systems/rules/costs';
import { UiButton } from '@/toolkit/components/UiButton';
import { Controller } from '@/toolkit/motion/Controller';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { mgrTip } from '@/ui/tips/mgrTip';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';

/**
 * Serves both the label and the grant, so the "x10" shown is the amount paid.
 */
const REWARD_AMOUNT = 10;

/** The subscription to the host's feed, which pays once. */
export class PanelSubscribe extends defineView(PopupBase, 'ui://channel/PanelSubscribe', () => ({
  CC_buttonObtain: UiButton,
  CC_buttonSubscribe: UiButton,
  CC_labelAmount: UiText,
  CC_loaderIcon: UiLoader,
  CC_stateCtrl: Controller,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.loaderIcon.url = db.get_from_item_db(ITEM_ID.EQUIPMENT_PROTECTED_ITEM)?.icon;
    this.labelAmount.text = `x${REWARD_AMOUNT}`;
    this.askStatus();
  }

  onClickButtonSubscribe(): void {
    SdkBridgeTavoSDKV7.requestChannelFeedSubscribe(FEED_SCENE, null, answer => {
      // The answer may arrive after the panel has gone, and then nothing may be touched.
      if (!this.bCallerValid) return;
      mgrTip.showMsgTip(succeeded(answer) ? '订阅成功！' : textOf(answer.msg));
      this.askStatus();
    });
  }

  onClickButtonObtain(): void {
    // mgrGame must agree first. If it refuses, nothing is granted.
    if (!mgrGame.obtainSubscribe()) return;
    grantWithTip(ITEM_ID.EQUIPMENT_PROTECTED_ITEM, REWARD_AMOUNT);
    this.askStatus();
  }

  private askStatus(): void {
    SdkBridgeTavoSDKV7.checkChannelFeedSubscribeStatus(FEED_SCENE, null, answer => {
      if (this.bCallerValid) this.stateCtrl.selectedPage = pageFor(answer);
    });
  }
}

/**
 * A failed query gives the page without an offer. Any status other than NOT_SUBSCRIBED counts as
 * subscribed, and mgrGame then separates taken from open. String() lets a numeric status match
 * too.
 */
function pageFor(answer: HostData): string {
  if (!succeeded(answer)) return 'none';
  if (String(answer.status) === NOT_SUBSCRIBED) return 'subscribe';
  return mgrGame.isObtainedSubscribe() ? 'obtained' : 'reward';
}
