/*
 * Shows the mailbox as a virtual list and keeps it in step with the mails that come and go.
 * Messages about added or deleted mails only set a flag, and the next `update` reads the uids
 * anew. Changes within a mail are left to the rows, which listen for those themselves.
 */
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrPostbox } from '@/systems/mgrPostbox';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiList } from '@/toolkit/components/UiList';
import { defineView } from '@/ui/view/defineView';
import { PanelBase } from '@/ui/view/PanelBase';
import { CustomeEmailItem } from './CustomeEmailItem';

/** The mailbox, the oldest mail first. The names of its two one-key buttons are crossed. */
export class PanelEmail extends defineView(PanelBase, 'ui://email/PanelEmail', () => ({
  CC_buttonClose: UiButton,
  CC_buttonOneKeyDelete: [UiButton, 'takeAll'],
  CC_buttonOneKeyGet: [UiButton, 'deleteAllRead'],
  CC_listItems: UiList,
})) {
  private emailUids: number[] = [];
  /**
   * Gathers changes: ten mails deleted between two updates cost one refill, not ten.
   */
  private bNeedRefresh = false;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    this.listItems.setVirtual();
    this.listItems.setRenderer(CustomeEmailItem, (index, row) => row.fillData(this.emailUids[index]));
    this.fill();
    MsgHandler.registerListeners(this, {
      [MESSAGE.MSG_POST_ADD]: this.markNeedRefresh,
      [MESSAGE.MSG_POST_DELETE]: this.markNeedRefresh,
    });
  }

  override update(dt: number): void {
    super.update(dt);
    if (this.bNeedRefresh) this.fill();
  }

  takeAll(): void {
    mgrPostbox.takeAllPost();
  }

  deleteAllRead(): void {
    mgrPostbox.deleteAllPost();
  }

  onClickButtonClose(): void {
    this.close();
  }

  private markNeedRefresh(): void {
    this.bNeedRefresh = true;
  }

  private fill(): void {
    this.bNeedRefresh = false;
    // The uids are replaced before the count is set, because the renderer looks them up by index.
    // An empty mailbox also switches the page.
    this.emailUids = mgrPostbox.getPostUuids();
    this.listItems.numItems = this.emailUids.length;
    this.setPage('bEmpty', this.emailUids.length === 0);
  }
}
