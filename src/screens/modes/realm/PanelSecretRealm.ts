/*
 * Redraws the whole panel from the open realm and its template every REFRESH_INTERVAL, and closes
 * itself once either is gone. No realm is kept between two looks, so the panel follows
 * mgrSecretRealm without listening for messages. The enter button hands over to mgrSecretRealm,
 * which starts the stage.
 */
import { db } from '@/config/db';
import { SECRET_REALM_TYPE } from '@/config/kinds';
import { log } from '@/foundation/log';
import { Timer } from '@/foundation/Timer';
import { showStageName } from '@/screens/modes/stage/stageName';
import { mgrSecretRealm } from '@/systems/mgrSecretRealm';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { countdownOf, REFRESH_INTERVAL, secondsLeft } from './countdown';

/**
 * In seconds, the unit of secondsLeft.
 */
const LAST_MINUTE = 60;

/** Shows what waits in the open secret realm and lets the player in. It closes when the realm does. */
export class PanelSecretRealm extends defineView(PopupBase, 'ui://secretRealm/PanelSecretRealm', () => ({
  CC_bgRune: UiComponent,
  CC_bgRelic: UiComponent,
  CC_bgMaterial: UiComponent,
  CC_bgPet: UiComponent,
  CC_labelMaterialRatio: UiText,
  CC_labelStageName: UiText,
  CC_labelCountdown: UiText,
  CC_buttonEnter: UiButton,
})) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    Timer.callLoop(REFRESH_INTERVAL, () => this.refresh(), this.node);
    this.refresh();
  }

  onClickButtonEnter(): void {
    log.log('PanelSecretRealm.onClickButtonEnter');
    mgrSecretRealm.startStage();
  }

  private refresh(): void {
    const realm = mgrSecretRealm.getSecretRealm();
    // Without a realm there is no templateId to look up, so the lookup is skipped and template is
    // as empty as realm.
    const template = realm && db.get_from_instance_template_db(realm.templateId);
    // A realm whose template isn't in the table closes the panel too. The return matters: the
    // lines below read both objects.
    if (!realm || !template) {
      this.close();
      return;
    }

    // The four tests compare one type with different kinds, so at most one background shows.
    this.bgRune.visible = template.type === SECRET_REALM_TYPE.TREASURE;
    this.bgRelic.visible = template.type === SECRET_REALM_TYPE.TRIAL_TOWER;
    this.bgMaterial.visible = template.type === SECRET_REALM_TYPE.MATERIAL;
    this.bgPet.visible = template.type === SECRET_REALM_TYPE.PET;
    // Only a material realm multiplies its drops on screen. The text is written for the other
    // kinds as well, but stays hidden.
    this.labelMaterialRatio.visible = this.bgMaterial.visible;
    this.labelMaterialRatio.text = `x${template.materialMagnification}倍掉落`;
    showStageName(this.labelStageName, realm.stageId);
    this.labelCountdown.text = countdownOf(realm);
    // The page switches below 60, not at it. As secondsLeft rounds up, 59.4 seconds still count as
    // 60, and the change comes when 59 or less remain.
    this.setPage('bClosingSoon', secondsLeft(realm) < LAST_MINUTE);
  }
}
