/*
 * Draws one stage from its table row and from the player's progress in mgrGameStage. It keeps no
 * state but the stage's id, so a change of selection or progress shows only when the list fills
 * the row again.
 */
import { db } from '@/config/db';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { Controller } from '@/toolkit/motion/Controller';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { showStageName } from './stageName';

/** One stop on the trail of main stages. */
export class CustomStageItem extends defineView(CustomComponentBase, 'ui://stage/CustomStageItem', () => ({
  CC_labelName: UiText,
  CC_bLock: Controller,
  CC_bSelect: Controller,
  CC_bHaveFunc: Controller,
})) {
  /**
   * Stays 0 until the first successful fillData.
   */
  stageId = 0;

  @requireResourceLoaded
  fillData(stageId: number): void {
    const stage = db.get_from_stage_db(stageId);
    // An unknown id leaves the row as it was, with the former stageId.
    if (!stage) return;

    const previous = db.get_from_stage_db(stageId - 1, true);
    this.stageId = stageId;
    showStageName(this.labelName, stageId);
    this.labelName.strokeColor = stage.nameStrokeColor;
    this.bLock.selectedPage = !mgrGameStage.isStageUnlock(stageId);
    this.setPage('bWon', mgrGameStage.isStagePassed(stageId));
    this.bSelect.selectedPage = mgrGameStage.isStageSelected(stageId);
    // Marks a stage that raises the drop level: 3 after 2 is marked, 3 after 3 isn't. A stage with
    // none before it, such as the first, isn't marked either.
    this.bHaveFunc.selectedPage = previous !== undefined && stage.dropLvl > previous.dropLvl;
  }
}
