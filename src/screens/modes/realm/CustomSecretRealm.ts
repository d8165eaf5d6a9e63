/*
 * Asks mgrSecretRealm for the open realm every REFRESH_INTERVAL and turns the answer into a scale
 * and a countdown. The pulse is a tween on the inner button, apart from the scale of the whole
 * widget, so showing and hiding don't disturb it. A tap opens the realm's panel.
 */
import { Panels } from '@/config/Panels';
import { tween } from '@/engine/tween/Tween';
import { log } from '@/foundation/log';
import { Timer } from '@/foundation/Timer';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiText } from '@/toolkit/text/UiText';
import { ViewManager } from '@/ui/ViewManager';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { countdownOf, REFRESH_INTERVAL } from './countdown';

/** The pulsing portal that shows for as long as a secret realm is open. */
export class CustomSecretRealm extends defineView(CustomComponentBase, 'ui://base/CustomSecretRealm', () => ({
  CC_buttonSecretRealm: UiButton,
  CC_labelCountdown: UiText,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    tween(this.buttonSecretRealm)
      .to(0.6, { scaleX: 1.1, scaleY: 1.1 })
      .to(0.6, { scaleX: 1, scaleY: 1 })
      .repeatForever()
      .start();
    // Draws the right state straight away instead of leaving the first look to the loop.
    this.refresh();
    Timer.callLoop(REFRESH_INTERVAL, () => this.refresh(), this.node);
  }

  onClickButtonSecretRealm(): void {
    log.log('CustomSecretRealm.onClickButtonSecretRealm');
    ViewManager.openPanel(Panels.PanelSecretRealm);
  }

  private refresh(): void {
    // A tick that comes after disposal must not touch the label or the scale.
    if (this.isDisposed) return;
    const realm = mgrSecretRealm.getSecretRealm();
    // Scale 0 hides the portal while the loop goes on, so a realm that opens later brings it back
    // without a message.
    const scale = realm ? 1 : 0;
    this.setScale(scale, scale);
    if (realm) this.labelCountdown.text = countdownOf(realm);
  }
}
