/*
 * Shows the announcements of one date. The date is the key for a lookup of rows, a list builds one
 * line for each row, and the heights of the lines then decide the height of the list and of the
 * card.
 */
import { db } from '@/config/db';
import { UiList } from '@/toolkit/components/UiList';
import { UiImage } from '@/toolkit/objects/UiImage';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { CustomAnnouncementItemLabel } from './CustomAnnouncementItemLabel';

const LIST_MARGIN = 10;
const TITLE_AND_MARGINS = 90;

/** The announcements of one date, on a card that is as high as they need. */
export class CustomAnnouncementItem extends defineView(
  CustomComponentBase,
  'ui://announcement/CustomAnnouncementItem',
  () => ({ CC_imageBg: UiImage, CC_labelTitle: UiText, CC_listContent: UiList }),
) {
  @requireResourceLoaded
  fillData(date: string): void {
    const rows = db.getArr_from_announcement_db(date) ?? [];
    const { listContent } = this;
    listContent.setRenderer(CustomAnnouncementItemLabel, (index, line) => line.fillData(rows[index]));
    listContent.numItems = rows.length;
    // The renderer gives each line its height, so the sum has to follow numItems. Lines of 30 and
    // 50 make the list 10 + 30 + 50 = 90 high and the card 180; a date without rows gives 10 and
    // 100.
    listContent.height = listContent.children.reduce((height, line) => height + line.height, LIST_MARGIN);
    this.height = listContent.height + TITLE_AND_MARGINS;
    this.labelTitle.text = date;
  }
}
