/*
 * Polls the VIP manager every frame and redraws in two tiers. The claim state and its countdown
 * are refreshed each time, while the level texts, the bar and both privilege lists are rebuilt
 * when the level or the ad count has moved. The last drawn pair is remembered for that comparison.
 */
import { db } from '@/config/db';
import { Tools } from '@/foundation/Tools';
import { mgrVip } from '@/systems/mgrVip';
import { GProgressBar } from '@/toolkit/components/GProgressBar';
import { UiButton } from '@/toolkit/components/UiButton';
import { GRichTextField } from '@/toolkit/text/GRichTextField';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { CustomVIPPrivilege } from './CustomVIPPrivilege';

/**
 * Wraps words in a colour tag for the rich text field.
 */
const highlighted = (words: string | number) => `[color=#58e6fb]${words}[/color]`;

/** The VIP level, the way to the next one, the daily reward and the privileges of both levels. It only shows. */
export class PanelVip extends defineView(PanelBase, 'ui://vip/PanelVip', () => ({
  CC_buttonBack: UiButton,
  CC_labelTime: UiText,
  CC_labelVipLvl1: UiText,
  CC_labelVipLvl2: UiText,
  CC_labelVipLvlUpProgress: GRichTextField,
  CC_nodePrivilegeCur: CustomVIPPrivilege,
  CC_nodePrivilegeNext: CustomVIPPrivilege,
  CC_progressLvlUp: GProgressBar,
})) {
  /**
   * Minus one matches no real level or count, so the first fill draws everything.
   */
  private shownLevel = -1;
  private shownAdCount = -1;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.fill();
  }

  override update(dt: number): void {
    super.update(dt);
    this.fill();
  }

  onClickButtonBack(): void {
    this.close();
  }

  private fill(): void {
    // The level comes first: a new one clears the day's claim.
    const level = mgrVip.getVipLevel();
    const adCount = mgrVip.getAdCount();
    if (level !== this.shownLevel || adCount !== this.shownAdCount) this.showProgress(level, adCount);

    const isClaimed = mgrVip.isObtain();
    this.setPage('bDiamondGeted', isClaimed);
    // The time left matters after a claim, and is not touched before one.
    if (isClaimed) this.labelTime.text = Tools.formatTime(mgrVip.geObtaintLeftTime(), '%H:%M:%S');
  }

  private showProgress(level: number, adCount: number): void {
    this.shownLevel = level;
    this.shownAdCount = adCount;
    const isTop = level === mgrVip.getMaxVipLevel();
    // The fallback of 1 keeps the bar's maximum above zero when the level has no row.
    const levelUpExp = db.get_from_vip_db(level, true)?.levelUpExp ?? 1;
    // With 10 ads needed and 7 watched, 3 are left. More watched than needed shows 0, not a
    // negative number.
    const adsLeft = highlighted(Math.max(0, levelUpExp - adCount));
    const outlook = `再观看${adsLeft}个视频,  可晋升至${highlighted(`VIP${level + 1}`)}`;

    this.setPage('vLevelMax', isTop);
    this.labelVipLvl1.text = `${level}`;
    this.labelVipLvl2.text = isTop ? '' : `VIP${level}`;
    this.labelVipLvlUpProgress.text = isTop ? '已满级' : outlook;
    this.progressLvlUp.max = levelUpExp;
    this.progressLvlUp.value = level === 0 ? 0 : adCount;
    // Both lists read the level from the manager themselves, so no argument is passed.
    this.nodePrivilegeCur.fillData();
    this.nodePrivilegeNext.fillData();
  }
}
