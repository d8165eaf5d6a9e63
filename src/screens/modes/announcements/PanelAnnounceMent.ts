/*
 * Lists the announcement table in a panel, one card for each date. The dates are the table's keys,
 * read once on load; the virtual list hands a card the date at its index, and the card looks up
 * its own rows.
 */
import { db } from '@/config/db';
import { log } from '@/foundation/log';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiList } from '@/toolkit/components/UiList';
import { CustomPanelBase } from '@/ui/view/CustomPanelBase';
import { defineView } from '@/ui/view/defineView';
import { CustomAnnouncementItem } from './CustomAnnouncementItem';

/** The game's news: a card for each date. */
export class PanelAnnounceMent extends defineView(CustomPanelBase, 'ui://announcement/PanelAnnounceMent', () => ({
  CC_buttonClose: UiButton,
  CC_listItems: UiList,
})) {
  override readonly PANEL_NAME = '公告界面';

  override isTimeStop(): boolean {
    return false;
  }

  override isContentFullScreen(): boolean {
    return false;
  }

  override isClickShadowClose(): boolean {
    return true;
  }

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    // Nothing is sorted here: Object.keys gives whole-number keys in ascending order first, then
    // the others in the order of insertion.
    const dates = Object.keys(db.get_announcement_db());
    this.listItems.setVirtual();
    this.listItems.setRenderer(CustomAnnouncementItem, (index, card) => card.fillData(dates[index]));
    this.listItems.numItems = dates.length;
    // A few cards make a lower dialog.
    this.listItems.resizeToFit();
    // Follows resizeToFit, which may have changed the list's height.
    this.adapterResolution();
  }

  onClickButtonClose(): void {
    log.log('PanelAnnounceMent.onClickButtonClose');
    this.close();
  }
}
