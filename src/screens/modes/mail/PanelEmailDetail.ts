/*
 * Shows a mail's title, date, text and rewards, and lets the player take the rewards or delete the
 * mail. The texts and the list are filled once, when the resources are loaded. After that,
 * `update` looks the mail up at each call, to show whether it has been taken and to close the
 * panel once it no longer exists.
 */
import { CustomItem } from '@/screens/growth/items/CustomItem';
import { mgrPostbox } from '@/systems/mgrPostbox';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiList } from '@/toolkit/components/UiList';
import { UiText } from '@/toolkit/text/UiText';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { sendDateOf } from './sendDate';

export interface PanelEmailDetailContext {
  /**
   * Only the uid is handed over, so each lookup sees the mail as it stands now.
   */
  uid: number;
}

/** One mail with what came with it. It closes when the mail is gone. */
export class PanelEmailDetail extends defineView(
  PanelBase<PanelEmailDetailContext>,
  'ui://email/PanelEmailDetail',
  () => ({
    CC_buttonClose: UiButton,
    CC_buttonDelete: UiButton,
    CC_buttonObtain: UiButton,
    CC_labelContent: UiText,
    CC_labelSendTime: UiText,
    CC_labelTitle: UiText,
    CC_listRewards: UiList,
  }),
) {
  override onResourceLoaded(): void {
    super.onResourceLoaded();
    const post = mgrPostbox.getPostInfoByUid(this.context.uid);
    // With no mail the labels stay unfilled, and the next `update` closes the panel.
    if (!post) return;

    const { titleId, contentId, items } = post.base;
    this.labelTitle.text = titleId;
    this.labelSendTime.text = `发送日期:${sendDateOf(post)}`;
    this.labelContent.text = contentId;
    this.listRewards.setVirtual();
    this.listRewards.setRenderer(CustomItem, (index, cell) => {
      const { itemId, amount } = items[index];
      cell.fillData({ itemId, type: 'item', amount });
    });
    this.listRewards.numItems = items.length;
    this.setPage('bTaked', Boolean(post.bTaked));
  }

  override update(dt: number): void {
    super.update(dt);
    const post = mgrPostbox.getPostInfoByUid(this.context.uid);
    if (post) this.setPage('bTaked', Boolean(post.bTaked));
    else this.close();
  }

  /**
   * Leaves the page alone: `update` turns it once the mail counts as taken.
   */
  onClickButtonObtain(): void {
    mgrPostbox.doTakePost(this.context.uid);
  }

  /** Nothing is thrown away with a mail: what it holds is taken first. */
  onClickButtonDelete(): void {
    // Taking must come before deleting, since the mail is found by its uid.
    mgrPostbox.doTakePost(this.context.uid);
    mgrPostbox.doDeletePost(this.context.uid);
    this.close();
  }

  onClickButtonClose(): void {
    this.close();
  }
}
