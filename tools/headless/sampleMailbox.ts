/*
 * Builds a fixed mailbox record of four system mails, keyed by uid. They all come from one helper
 * that fills in the same sender, letter and unread state, so the mails differ just in uid, title,
 * items and marks.
 */
import { ITEM_ID } from '@/config/Const';
import type { ItemData } from '@/config/ItemData';
import { POST_TYPE1, POST_TYPE2, type PostInfo } from '@/systems/mgrPostbox';

const LETTER = '云起少侠：\n今天多出两样货，都给你了。\n路上当心，记得回来！';

function mail(uid: number, titleId: string, items: ItemData[], marks: Partial<PostInfo> = {}): PostInfo {
  // Months count from 0, so 2 is March: uid 1 is sent at noon local time on the 4th, uid 2 a day
  // later. Dividing by 1000 turns milliseconds into seconds.
  const sendTime = new Date(2027, 2, 3 + uid, 12).getTime() / 1000;
  const parties = { type1: POST_TYPE1.system, type2: POST_TYPE2.system, sendUserId: '', receiveUserId: '' };
  const base = { ...parties, sendTime, titleId, contentId: LETTER, items };
  const unread = { bStar: false, bLooked: false, bTaked: false, lookTime: 0, starTime: 0 };
  // The marks come last, so they win over the unread defaults.
  return { uid, base, receiveTime: sendTime, ...unread, ...marks };
}

/** The record of a mailbox with one mail of each kind. Nothing in the game sends mail, so tests and pictures use it. */
export function sampleMailbox() {
  const gifts = [
    { itemId: ITEM_ID.COIN, amount: 5000 },
    { itemId: ITEM_ID.SKY_GEMSTONE, amount: 1 },
  ];
  const mails = [
    mail(1, '更新奖励', [{ itemId: ITEM_ID.COIN, amount: 100 }], { bTaked: true }),
    mail(2, '掌柜的礼物', gifts),
    mail(3, '石狮子的来信', []),
    mail(4, '欢迎来到翠竹古道', [], { bStar: true, bLooked: true }),
  ];
  return { allPostInfos: Object.fromEntries(mails.map(post => [post.uid, post])) };
}
