/*
 * Shows the ranking of a finished match from the rows and the outcome that its opener passes as
 * context. On load it plays the sound for winning or losing, then has the list fill one item per
 * row and slide it in. It neither sorts nor ranks anything itself.
 */
import { SOUND_ID } from '@/config/Const';
import { log } from '@/foundation/log';
import { mgrSound } from '@/foundation/mgrSound';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiList } from '@/toolkit/components/UiList';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import {
  CustomSecondaryGameResultRankListItem,
  type SecondaryGameRankRow,
} from './CustomSecondaryGameResultRankListItem';
import { leaveSideGame } from './doors';

export interface SecondaryGameResultContext {
  /**
   * Must be in display order already: index 0 becomes the top row, whatever its rank says.
   */
  dataArr: SecondaryGameRankRow[];
  bWin: boolean;
}

/**
 * Seconds between the starts of neighbouring rows. The first slides in at once, the tenth after
 * 0.36.
 */
const ROW_STAGGER = 0.04;

/** The final order of the heroes. Both of its buttons leave the side game. */
export class PanelSecondaryGameResultRank extends defineView(
  PanelBase<SecondaryGameResultContext>,
  'ui://secondaryGame/PanelSecondaryGameResultRank',
  () => ({ CC_list: UiList, CC_buttonOk: UiButton, CC_buttonClose: UiButton }),
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const { dataArr, bWin } = this.context;
    mgrSound.playSound(bWin ? SOUND_ID.game01_win : SOUND_ID.game01_lose);
    this.list.setRenderer(CustomSecondaryGameResultRankListItem, (index, row) => {
      row.fillData(dataArr[index]);
      row.slideIn(index * ROW_STAGGER);
    });
    // Comes after setRenderer, since the list needs the renderer to fill its rows.
    this.list.numItems = dataArr.length;
  }

  onClickButtonOk(): void {
    log.log('PanelSecondaryGameResultRank.onClickButtonOk');
    leaveSideGame();
  }

  onClickButtonClose(): void {
    log.log('PanelSecondaryGameResultRank.onClickButtonClose');
    leaveSideGame();
  }
}
