/*
 * Keeps the player's mails in a saved record, hands out their attachments and clears away read
 * ones. Loading drops mails that fail the schema, so the methods can rely on a numeric uid and a
 * list of items. Taking a mail marks it, saves, grants the items, sends a message and then trims
 * the read mails through the same delete step that a deletion by hand uses. A star or an untaken
 * attachment keeps a mail out of both clean-ups.
 */
import * as v from 'valibot';
import { db } from '@/config/db';
import type { ItemData } from '@/config/ItemData';
import { count, finite } from '@/contract/shapes';
import { world } from '@/engine/world';
import { log } from '@/foundation/log';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { dropDamaged, itemSchema } from '@/systems/data/schemas';
import { grantWithTip } from '@/systems/rules/costs';
import { mgrTip } from '@/ui/tips/mgrTip';
import { mgrGameTimer } from './mgrGameTimer';
import { mgrItems } from './mgrItems';

/** Who sent a mail. */
export enum POST_TYPE1 {
  simple = 1,
  system = 2,
}

/** What kind of mail it is. */
export enum POST_TYPE2 {
  simple = 1,
  reply = 2,
  fillWish = 3,
  applyResult = 4,
  system = 101,
}

/**
 * Counts only read mails without a star. The limit is applied after a mail is taken, not on
 * loading.
 */
const MAX_READ_POSTS = 100;
/** In seconds: some thirty thousand years from now, which a date can still show. */
const LAST_MOMENT = 1e12;

export interface PostBase {
  type1: POST_TYPE1;
  type2: POST_TYPE2;
  sendTime: number;
  sendUserId: string;
  receiveUserId: string;
  /** The title and the body, shown as they are. */
  titleId: string;
  contentId: string;
  items: ItemData[];
}

export interface PostInfo {
  uid: number;
  base: PostBase;
  bStar: boolean;
  bLooked: boolean;
  bTaked: boolean;
  receiveTime: number;
  /** When it was read or taken; 0 before. */
  lookTime: number;
  starTime: number;
}

interface PostboxRecord {
  allPostInfos: Record<string, PostInfo>;
  redPointNum: number;
  lastRequestGetPostTime: number;
  customPostArr: string[];
}

/**
 * A function rather than a constant, so that each load starts from maps of its own.
 */
const newRecord = (): PostboxRecord => ({
  allPostInfos: {},
  redPointNum: 0,
  lastRequestGetPostTime: 0,
  customPostArr: [],
});

/** The mailbox. Nothing in the game sends mail: it holds what a loaded record brings along. */
export class mgrPostbox extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrPostbox';

  private static saved = newRecord();

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    world.globals.mgrPostbox = this;
  }

  /** A mail with an attachment that this build doesn't know is dropped whole. */
  static override loadRecord(): void {
    const known = v.pipe(
      itemSchema,
      v.check(item => db.get_from_item_db(item.itemId, true) !== undefined),
    );
    this.saved = this.readRecord(newRecord());
    const text = v.optional(v.string());
    const sendTime = v.optional(v.pipe(finite, v.minValue(0), v.maxValue(LAST_MOMENT)));
    // One bad attachment fails the whole array and with it the mail. A mail without attachments
    // needs an empty list, as a missing one fails too.
    const base = v.object({ titleId: text, contentId: text, sendTime, items: v.array(known) });
    dropDamaged(this.saved.allPostInfos, v.object({ uid: count, base }));
  }

  static override saveRecord(): void {
    this.writeRecord(this.saved);
  }

  /** The starred mails or the others, oldest first. */
  static getPostUuids(bStar = false): number[] {
    // The schema doesn't check bStar, so a missing flag is read as false here. The order is that
    // of the record's keys: whole-number keys come in ascending order, so a smaller uid counts as
    // older.
    const posts = Object.values(this.saved.allPostInfos).filter(post => Boolean(post.bStar) === bStar);
    return posts.map(post => post.uid);
  }

  static getPostInfoByUid(uid: number): PostInfo | undefined {
    return this.saved.allPostInfos[uid];
  }

  /** A mail with attachments counts as read only once they are taken. */
  static isPostLooked(uid: number): boolean {
    const post = this.getPostInfoByUid(uid);
    return post !== undefined && (post.base.items.length > 0 ? post.bTaked : post.bLooked);
  }

  static doTakePost(uid: number): boolean {
    const post = this.getPostInfoByUid(uid);
    if (!post || post.bTaked) return false;

    // The mark is saved before anything is granted, so a second call for this mail stops at the
    // check above and pays nothing.
    post.bTaked = true;
    post.lookTime = mgrGameTimer.getRealWorldTime();
    this.saveRecord();
    for (const { itemId, amount, param } of post.base.items) {
      if (!param) {
        grantWithTip(itemId, amount);
        continue;
      }
      // An item with data of its own gets a deep copy, so that later changes to the item don't
      // reach back into the mail.
      mgrItems.addItemAmount(itemId, amount, '', false, structuredClone(param));
      mgrTip.addGotItemTip(itemId, amount);
    }
    MsgHandler.sendMsg(MESSAGE.MSG_POST_TAKED);
    this.tryDeletePostLooked();
    return true;
  }

  static takeAllPost(): void {
    // Uses map so that each mail is tried; a search for the first success would stop there. The
    // list is fixed beforehand, so a mail that is trimmed on the way merely yields false.
    const taken = Object.values(this.saved.allPostInfos).map(post => this.doTakePost(post.uid));
    if (!taken.includes(true)) mgrTip.showMsgTip('暂无可领取的邮件！');
  }

  static doDeletePost(uid: number): boolean {
    if (!this.getPostInfoByUid(uid)) return false;
    // Stars and untaken attachments aren't looked at here: the bulk callers filter for them first.
    delete this.saved.allPostInfos[uid];
    this.saveRecord();
    MsgHandler.sendMsg(MESSAGE.MSG_POST_DELETE);
    return true;
  }

  static deleteAllPost(): void {
    for (const { uid } of this.getDisposablePosts()) this.doDeletePost(uid);
  }

  private static getDisposablePosts(): PostInfo[] {
    return Object.values(this.saved.allPostInfos).filter(post => !post.bStar && this.isPostLooked(post.uid));
  }

  private static tryDeletePostLooked(): void {
    const byAge = this.getDisposablePosts().sort((a, b) => a.lookTime - b.lookTime);
    // Spares the 100 read last: of 103 mails the first 3 go, and with 100 or fewer the slice is
    // empty.
    for (const { uid } of byAge.slice(0, -MAX_READ_POSTS)) {
      log.log('tryDeletePostLooked 删除过多已查看邮件', uid);
      this.doDeletePost(uid);
    }
  }
}
