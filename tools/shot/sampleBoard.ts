import { db } from '@/config/db';
import { Base64 } from '@/foundation/record/Base64';
import { type Feature, SUCCESS } from '@/host/Host';

const NAMES = [
  '书里有刀',
  '借过借过',
  '云海孤舟',
  '山中一少侠',
  '再吃一笼',
  '慈悲为怀',
  '牡丹不开',
  '半面妖',
  '滚滚来了',
];

const OUTFITS = ['plate', 'scholar', 'rain'];

/** An entry of the stage board as a host sends it. The lower its rank, the less far its player has come. */
export function sampleEntry(rank: number, snapshot: object = {}) {
  const outfit = Object.keys(db.get_clothing_db()).filter(id => id.includes(OUTFITS[rank % OUTFITS.length]));
  const wings = Object.keys(db.get_wing_db());
  return {
    uid: `player${rank}`,
    base64Name: Base64.encode(NAMES[(rank - 1) % NAMES.length]),
    rank: `${rank}`,
    score: `${10_000 * Math.max(1, 64 - 4 * rank)}`,
    batchUserData: {
      level: 5,
      clothingIds: outfit,
      power: Math.floor(635_000 / rank),
      wingId: wings[rank] ?? '',
      wingLevel: 1,
      ...snapshot,
    },
  };
}

type Entry = ReturnType<typeof sampleEntry>;

/** A host that answers for every ranking with these entries, and accepts every score. */
export const sampleBoard = (entries: () => Entry[], own?: () => Entry): Feature => ({
  switches: { b_close_rank: 'false' },
  commands: {
    '/c/getChannelUserId': () => ({ code: SUCCESS, userId: 'me' }),
    '/c/getRankInfo': () => ({ code: SUCCESS }),
    '/c/getUserInfoListByRankId': () => ({ code: SUCCESS, userInfoList: entries() }),
    '/c/getUserInfoByIdInRank': () => ({ code: SUCCESS, userInfo: own?.() }),
    '/c/reportUserInfoInRank': () => ({ code: SUCCESS }),
  },
});
