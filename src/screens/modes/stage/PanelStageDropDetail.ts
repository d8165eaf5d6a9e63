import { db } from '@/config/db';
import { log } from '@/foundation/log';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { CustomStageDropItem } from './CustomStageDropItem';

/** What the stages drop at the player's drop level, beside what they will drop at the next. */
export class PanelStageDropDetail extends defineView(PanelBase, 'ui://stage/PanelStageDropDetail', () => ({
  CC_labelCurLvl: UiText,
  CC_labelNextLvl: UiText,
  CC_nodeQ1: CustomStageDropItem,
  CC_nodeQ2: CustomStageDropItem,
  CC_nodeQ3: CustomStageDropItem,
  CC_nodeQ4: CustomStageDropItem,
  CC_nodeQ5: CustomStageDropItem,
  CC_nodeQ6: CustomStageDropItem,
  CC_buttonClose: UiButton,
})) {
  override useOpenTween(): boolean {
    return true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const stage = db.get_from_stage_db(mgrGameStage.curStage);
    const current = stage && db.get_from_map_drop_db(stage.dropLvl);
    if (!stage || !current) return;

    const next = db.get_from_map_drop_db(stage.dropLvl + 1, true) ?? current;
    this.labelCurLvl.text = `当前等级：${current.level}`;
    this.labelNextLvl.text = `下一等级：${next.level}`;
    this.fillRows(chancesByQuality(current.dropId), chancesByQuality(next.dropId));
  }

  onClickButtonClose(): void {
    log.log('PanelStageDropDetail.onClickButtonClose');
    this.close();
  }

  /** The rows end with the best quality that the next level knows. */
  private fillRows(chances: Map<number, number>, nextChances: Map<number, number>): void {
    const rows = [this.nodeQ1, this.nodeQ2, this.nodeQ3, this.nodeQ4, this.nodeQ5, this.nodeQ6];
    const lowest = Math.max(1, Math.max(...nextChances.keys()) - rows.length + 1);
    for (const [index, row] of rows.entries()) {
      const quality = lowest + index;
      row.fillData(quality, chances.get(quality) ?? 0, nextChances.get(quality) ?? 0);
    }
  }
}

function chancesByQuality(dropId: string): Map<number, number> {
  return new Map(db.getArr_from_drop_db(dropId)?.map(row => [row.quality, row.dropProbability]));
}
