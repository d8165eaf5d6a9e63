import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrPostbox } from '@/systems/mgrPostbox';
import { UiText } from '@/toolkit/text/UiText';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { sendDateOf } from './sendDate';

/** A row of the mailbox. It opens its letter by itself when the mail has been read. */
export class CustomeEmailItem extends defineView(CustomComponentBase, 'ui://email/CustomeEmailItem', () => ({
  CC_labelContent: UiText,
  CC_labelTitle: UiText,
})) {
  private uid: number | undefined;

  override onResourceLoaded(): void {
    super.onResourceLoaded();
    MsgHandler.registerListeners(this, {
      [MESSAGE.MSG_POST_LOOKED]: this.refill,
      [MESSAGE.MSG_POST_TAKED]: this.refill,
    });
  }

  @requireResourceLoaded
  fillData(uid: number): void {
    this.uid = uid;
    const post = mgrPostbox.getPostInfoByUid(uid);
    // A deleted mail keeps its row until the next frame.
    if (!post) return;
    this.labelTitle.text = post.base.titleId;
    this.labelContent.text = sendDateOf(post);
    this.setPage('bOpen', mgrPostbox.isPostLooked(uid));
  }

  private refill(): void {
    if (this.uid !== undefined) this.fillData(this.uid);
  }
}
