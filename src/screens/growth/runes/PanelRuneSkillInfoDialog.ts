/*
 * Shows a skill at the level its stone grants now, then searches for the stone level that next
 * raises it. The stone's level row gives skill id and level, these pick the skill row, and the
 * texts come before the resize that depends on them. Nothing is filled in when the stone has no
 * level row.
 */
import { db } from '@/config/db';
import type { TreasureData } from '@/config/ItemData';
import { levelRowOf, skillAt } from '@/systems/rules/runeStones';
import { UiButton } from '@/toolkit/components/UiButton';
import { Controller } from '@/toolkit/motion/Controller';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import { GRichTextField } from '@/toolkit/text/GRichTextField';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PopupBase } from '@/ui/view/PopupBase';

export interface PanelRuneSkillInfoContext {
  data: TreasureData;
  /** 0, 1 or 2. */
  skillIdx: number;
}

/** One skill of a rune stone: what it does now, and at which level of the stone it grows. */
export class PanelRuneSkillInfoDialog extends defineView(
  PopupBase<PanelRuneSkillInfoContext>,
  'ui://mainRuneStone/PanelRuneSkillInfoDialog',
  () => ({
    CC_loaderSkill: UiLoader,
    CC_labelName: UiText,
    CC_loaderDesc: GRichTextField,
    CC_labelUnlockLevel: UiText,
    CC_labelNewDesc: GRichTextField,
    CC_bMaxLevelCtrl: Controller,
    CC_buttonOk: UiButton,
  }),
) {
  override readonly PANEL_NAME = 'PanelRuneSkillInfoDialog';

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { data, skillIdx } = this.context;
    const row = levelRowOf(data);
    if (!row) return;
    const { id, level } = skillAt(row, skillIdx);
    const skill = db.get_from_treasure_skill_db(id, level);

    this.setPage('skillIdx', skillIdx);
    this.loaderSkill.url = skill?.icon;
    this.labelName.text = `Lv${level}.${skill?.name ?? ''}`;
    this.loaderDesc.text = skill?.baseDesc ?? '';
    this.fillNextLevel(id, level);
    // The texts have set the dialog's height.
    this.adapterResolution();
  }

  onClickButtonOk(): void {
    this.close();
  }

  /** A skill level that no level of the stone grants counts as none. */
  private fillNextLevel(skillId: string, level: number): void {
    const { data, skillIdx } = this.context;
    // `find` takes the first row that fits, so both tables must list levels in rising order. For a
    // skill at level 2, `next` may be level 3; if the stone's level 10 is the first to grant 3,
    // the label reads 符石10级解锁.
    const next = Object.values(db.get_treasure_skill_db()[skillId] ?? {}).find(skill => skill.level > level);
    const stoneRows = Object.values(db.get_treasure_level_db()[data.itemId] ?? {});
    const granting = stoneRows.find(row => skillAt(row, skillIdx).level === next?.level);

    // Covers both ends: no higher skill level, or one that no stone row grants. The next-level
    // texts then stay unwritten.
    this.bMaxLevelCtrl.selectedPage = !granting;
    if (!next || !granting) return;
    this.labelUnlockLevel.text = `符石${granting.level}级解锁`;
    this.labelNewDesc.text = next.desc;
  }
}
