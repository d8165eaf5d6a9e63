/*
 * Writes one announcement row into a rich text field, with the font size and stroke that the row
 * brings along, and makes the line as high as its text.
 */
import type { AnnouncementRow } from '@/config/tables/progress';
import { GRichTextField } from '@/toolkit/text/GRichTextField';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';

/** One line of an announcement. */
export class CustomAnnouncementItemLabel extends defineView(
  CustomComponentBase,
  'ui://announcement/CustomAnnouncementItemLabel',
  () => ({ CC_labelContent: GRichTextField }),
) {
  @requireResourceLoaded
  fillData({ desc, fontSize, storke }: AnnouncementRow): void {
    this.labelContent.fontSize = fontSize;
    this.labelContent.text = desc;
    this.labelContent.stroke = storke;
    // Read last, after font size and text are set. CustomAnnouncementItem adds up these heights to
    // size its card.
    this.height = this.labelContent.height;
  }
}
