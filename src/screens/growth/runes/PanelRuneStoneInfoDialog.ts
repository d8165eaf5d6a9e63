/*
 * Shows one worn rune stone in a popup and lets the player raise its level. The context carries
 * the slot id, which the upgrade call takes, and the stone's data, which the drawing reads. A
 * single fill() redraws the whole popup from that data: once on loading, through followBag, and
 * after a successful upgrade. No part of the stone is copied into fields, so a redraw is enough to
 * bring the view up to date. At the top level the drawing stops before the cost and the skill
 * changes.
 */
import { db } from '@/config/db';
import { ERROR_CODE } from '@/config/ERROR_CODE';
import type { TreasureData } from '@/config/ItemData';
import { GUIDE_ID } from '@/config/ids/guides';
import { Panels } from '@/config/Panels';
import type { TreasureLevelRow } from '@/config/tables/stones';
import { mgrSound } from '@/foundation/mgrSound';
import { Timer } from '@/foundation/Timer';
import { showCost } from '@/screens/cost';
import { followBag } from '@/screens/followBag';
import { numbered, THREE } from '@/screens/numbered';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { canPay } from '@/systems/rules/costs';
import { levelRowOf, skillAt } from '@/systems/rules/runeStones';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { GRichTextField } from '@/toolkit/text/GRichTextField';
import { UiText } from '@/toolkit/text/UiText';
import { GuideManager } from '@/ui/guide/GuideManager';
import { mgrTip } from '@/ui/tips/mgrTip';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';
import { runePercent, showRuneStone } from './runeLook';

export interface PanelRuneStoneInfoContext {
  /**
   * Used for the upgrade only, while the drawing goes by data. Both must therefore mean the same
   * stone, or the popup would upgrade one and show another.
   */
  slotId: number;
  /** The worn entry itself, so that a new level shows in it at once. */
  data: TreasureData;
  /**
   * Called after a successful upgrade, when the dialog has already redrawn itself, so the opener
   * can refresh its own view.
   */
  upgradeCallback?: () => void;
}

/**
 * How long the dialog stays open after a click on level-up while the rune stone guide runs.
 */
const SEEING_SECONDS = 1.2;

/** One rune stone: its skills, what its next level brings, and the way there. */
export class PanelRuneStoneInfoDialog extends defineView(
  PopupBase<PanelRuneStoneInfoContext>,
  'ui://mainRuneStone/PanelRuneStoneInfoDialog',
  () => ({
    CC_loaderRuneStone: UiLoader,
    CC_loaderRuneQuality: UiLoader,
    CC_loaderQuality: UiLoader,
    CC_labelLevel: UiText,
    CC_labelName: UiText,
    CC_loaderDesc: GRichTextField,
    ...numbered('CC_loaderSkill', THREE, UiLoader),
    ...numbered('CC_labelLevelSkill', THREE, UiText),
    ...numbered('CC_labelAttriOrg', THREE, UiText),
    ...numbered('CC_labelAttriDesc', THREE, UiText),
    ...numbered('CC_arrow', THREE, UiImage),
    ...numbered('CC_labelSkillOrg', THREE, UiText),
    ...numbered('CC_labelSkillDesc', THREE, UiText),
    ...numbered('CC_arrowSkill', THREE, UiImage),
    CC_loaderMaterialIcon: UiLoader,
    CC_labelMaterialHave: UiText,
    CC_labelMaterialNeed: UiText,
    CC_buttonLevelUp: UiButton,
    CC_buttonClose: UiButton,
  }),
) {
  override readonly PANEL_NAME = '符石详情界面';

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    for (const marks of THREE) {
      // The fields are numbered from 1 and the skills from 0, so loaderSkill1 opens skillIdx 0.
      FguiTools.registerTouchHandler(this[`loaderSkill${marks}`], event => {
        if (!event.bClicked) return;
        ViewManager.openPanel(Panels.PanelRuneSkillInfoDialog, { data: this.context.data, skillIdx: marks - 1 });
      });
    }
    // The cost page depends on what the bag holds, so the same redraw is handed to followBag as
    // well as run once here.
    followBag(this, () => this.fill());
    this.fill();
  }

  onClickButtonClose(): void {
    this.close();
  }

  onClickButtonLevelUp(): void {
    const result = mgrTreasure.upgradeLevel(this.context.slotId);
    // Any failure other than a missing next level is reported as a lack of materials.
    if (result === ERROR_CODE.SUCCESS) this.showNewLevel();
    else mgrTip.showMsgTip(result === ERROR_CODE.HAVE_NO_NEXT_LEVEL ? '已满级！' : '材料不足！');
    // This guide goes on at the tab bar, which the dialog covers.
    if (GuideManager.getRunnungGuideId() === GUIDE_ID.RUNE_STONES) this.closeSoon();
  }

  /** Once the player has seen what his stone has gained. */
  private closeSoon(): void {
    // Touch goes off for the whole wait, so the player cannot click the button again and start
    // another upgrade and another timer.
    this.touchable = false;
    Timer.callLater(SEEING_SECONDS, () => this.close(), this.node);
  }

  private showNewLevel(): void {
    // The numbers are redrawn before the transition plays, so it runs over the new level and not
    // the old one.
    this.fill();
    this.playTransition('levelUp');
    mgrSound.playSound('propLvUp');
    this.context.upgradeCallback?.();
  }

  private fill(): void {
    const { data } = this.context;
    const row = levelRowOf(data);
    const stone = db.get_from_treasure_db(data.itemId);
    // Without a level row or a table entry nothing is drawn, and the view keeps what it showed
    // before.
    if (!row || !stone) return;
    // A stone at level 4 looks up row 5 here. When there is no such row, next is empty and the
    // max-level page is chosen.
    const next = db.get_from_treasure_level_db(data.itemId, data.param.level + 1, true);

    showRuneStone(this, data);
    this.loaderQuality.url = db.get_from_equipment_quality_db(row.quality)?.nameIcon;
    this.labelName.text = stone.name;
    this.loaderDesc.text = stone.desc;
    this.fillSkills(row);
    this.fillAttributes(row, next);
    this.setPage('bMaxLevel', !next);
    if (!next) return;
    // The price stands in the current row and the texts of the change in the next one: going from
    // level 4 to 5 costs what row 4 says and brings what row 5 describes.
    this.fillCost(row);
    this.fillSkillChanges(next);
  }

  private fillSkills(row: TreasureLevelRow): void {
    for (const marks of THREE) {
      const { id, level } = skillAt(row, marks - 1);
      this[`loaderSkill${marks}`].url = db.get_from_treasure_skill_db(id, level)?.icon;
      this[`labelLevelSkill${marks}`].text = `${level}级`;
    }
  }

  private fillAttributes(row: TreasureLevelRow, next: TreasureLevelRow | undefined): void {
    // The page is the number of attribute lines, capped at three: two names give page 2, five give
    // page 3.
    this.setPage('AttributeNum', Math.min(row.attributeNames.length, THREE.length));
    for (const [index, line] of THREE.entries()) {
      const attribute = db.get_from_role_attribute_db(row.attributeNames[index] ?? '', true);
      if (!attribute) continue;
      this[`labelAttriOrg${line}`].text = `${attribute.name}+${runePercent(row.attributeValues[index])}`;
      // The coming value is found by position, not by name, so two neighbouring level rows must
      // list their attributes in the same order.
      if (next) this[`labelAttriDesc${line}`].text = runePercent(next.attributeValues[index]);
    }
  }

  /**
   * Only the first price of the list is shown and checked.
   */
  private fillCost({ upgradeCosts: [price] }: TreasureLevelRow): void {
    showCost(price, this.labelMaterialHave, this.labelMaterialNeed, this.loaderMaterialIcon);
    this.setPage('bMaterialEnough', canPay([price]));
  }

  private fillSkillChanges({ skill1LevelUpDesc, skill2LevelUpDesc, skill3LevelUpDesc }: TreasureLevelRow): void {
    const changes = [skill1LevelUpDesc, skill2LevelUpDesc, skill3LevelUpDesc].filter(change => change.length > 0);
    this.setPage('SkillNum', changes.length);
    for (const [index, [before, after]] of changes.entries()) {
      this[`labelSkillOrg${THREE[index]}`].text = before;
      this[`labelSkillDesc${THREE[index]}`].text = after;
    }
  }
}
