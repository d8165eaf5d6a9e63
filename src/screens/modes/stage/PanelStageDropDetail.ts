/*
 * Compares two drop levels quality by quality. The current stage's row gives the drop level, that
 * level's row gives a dropId, and the drop table's rows for that id become a map from quality to
 * probability. The maps of this level and the next are then handed together to the six numbered
 * rows.
 */
import { db } from '@/config/db';
import { log } from '@/foundation/log';
import { fillOddsRows } from '@/screens/dropOdds';
import { numbered, SIX } from '@/screens/numbered';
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
  ...numbered('CC_nodeQ', SIX, CustomStageDropItem),
  CC_buttonClose: UiButton,
})) {
  override useOpenTween(): boolean {
    return true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const stage = db.get_from_stage_db(mgrGameStage.curStage);
    const current = stage && db.get_from_map_drop_db(stage.dropLvl);
    // Without a row for the stage or its drop level there is nothing to compare, and the labels
    // and rows stay unfilled.
    if (!stage || !current) return;

    // The highest level has no successor, so it is set beside itself and both sides read the same.
    const next = db.get_from_map_drop_db(stage.dropLvl + 1, true) ?? current;
    this.labelCurLvl.text = `当前等级：${current.level}`;
    this.labelNextLvl.text = `下一等级：${next.level}`;
    const rows = SIX.map(line => this[`nodeQ${line}`]);
    fillOddsRows(rows, chancesByQuality(current.dropId), chancesByQuality(next.dropId));
  }

  onClickButtonClose(): void {
    log.log('PanelStageDropDetail.onClickButtonClose');
    this.close();
  }
}

/**
 * An id without rows gives an empty map. Should two rows share a quality, the later one wins.
 */
function chancesByQuality(dropId: string): Map<number, number> {
  return new Map(db.getArr_from_drop_db(dropId)?.map(row => [row.quality, row.dropProbability]));
}
