/*
 * Fills and animates one row of the result list. fillData writes the texts and picks the
 * controller pages for the rank and the player's own row; slideIn then fades in the inner body and
 * moves it up, leaving the row's own position alone.
 */
import { tween } from '@/engine/tween/Tween';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { Controller } from '@/toolkit/motion/Controller';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

export interface SecondaryGameRankRow {
  /** From 1. */
  rank: number;
  name: string;
  score: number;
  bPlayer: boolean;
}

/**
 * Ranks up to this one have a controller page each. Rank 2 selects page 2, while rank 4 selects
 * page 0 and shows its number as text.
 */
const MEDALS = 3;

/** One hero's row in the result of the side game. */
export class CustomSecondaryGameResultRankListItem extends defineView(
  CustomComponentBase,
  'ui://secondaryGame/CustomSecondaryGameResultRankListItem',
  () => ({
    CC_ctrlRank: Controller,
    CC_ctrlSelf: Controller,
    CC_labelRank: UiText,
    CC_labelName: UiText,
    CC_labelScore: UiText,
  }),
) {
  @requireResourceLoaded
  fillData({ rank, name, score, bPlayer }: SecondaryGameRankRow): void {
    this.ctrlRank.selectedIndex = rank <= MEDALS ? rank : 0;
    if (rank > MEDALS) this.labelRank.text = String(rank);
    this.ctrlSelf.selectedIndex = Number(bPlayer);
    this.labelName.text = name;
    this.labelScore.text = String(score);
  }

  @requireResourceLoaded
  slideIn(delay: number): void {
    const body = this.child('body', UiComponent);
    // Set outside the tween, so that the row is already hidden while its delay runs.
    body.alpha = 0;
    body.y = 24;
    tween(body).delay(delay).to(0.2, { alpha: 1, y: 0 }, { easing: 'quadOut' }).start();
  }
}
