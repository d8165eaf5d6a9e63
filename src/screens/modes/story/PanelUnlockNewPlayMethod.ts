/*
 * Plays a short unlocking scene for the play method named in the context. Its row supplies the
 * icon, the name image and the description, while a tween swells the lock and then swaps it for
 * the open one. The OK button broadcasts the same id and closes the panel.
 */
import { db } from '@/config/db';
import type { PLAY_METHOD } from '@/config/kinds';
import { tween } from '@/engine/tween/Tween';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';

export interface UnlockNoticeContext {
  playMethodId: PLAY_METHOD;
}

/** Announces a new play method. Its only way out hands the show on to the main screen. */
export class PanelUnlockNewPlayMethod extends defineView(
  PanelBase<UnlockNoticeContext>,
  'ui://unlockNew/PanelUnlockNewPlayMethod',
  () => ({
    CC_loaderIcon: UiLoader,
    CC_loaderName: UiLoader,
    CC_labelDesc: UiText,
    CC_lock: UiImage,
    CC_unlock: UiImage,
    CC_light: UiImage,
    CC_buttonOk: UiButton,
  }),
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // A missing row leaves the texts and images empty, but the animation and the OK button still
    // work.
    const row = db.get_from_play_method_db(this.context.playMethodId);
    this.loaderIcon.url = row?.icon ?? '';
    this.labelDesc.text = row?.desc ?? '';
    this.loaderName.url = row?.nameIcon ?? '';

    // The lock must finish swelling before it breaks, so the swap hangs on the end of the tween.
    tween(this.lock)
      .to(0.3, { scaleX: 1.2, scaleY: 1.2 }, { easing: 'backOut' })
      .call(() => this.breakLock())
      .start();
    // One turn takes five seconds. Setting the angle back from 360 to 0 cannot be seen, and lets
    // the next round turn again.
    tween(this.light).to(5, { rotation: 360 }).set({ rotation: 0 }).repeatForever().start();
  }

  onClickButtonOk(): void {
    log.log('PanelUnlockNewPlayMethod.onClickButtonOk');
    // The id is read from the context and sent before the panel closes.
    MsgHandler.sendMsg(MESSAGE.MSG_UNLOCK_NEW_PALY_METHOD, { playMethodId: this.context.playMethodId });
    this.close();
  }

  private breakLock(): void {
    this.lock.visible = false;
    this.unlock.visible = true;
    this.playTransition('burst');
    mgrSound.playSound('talentUp');
  }
}
