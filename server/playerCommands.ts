import * as v from 'valibot';
import { isSaveRecord } from '@/contract/saveRecord';
import { type Command, command } from './command';
import { Players } from './Players';
import { refuseUnless } from './Refusal';
import type { Setup } from './Setup';

/** A record at the last stage, with full bags, has 120 kB. Relics and gemstones have no bag that fills, and get the rest. */
const LARGEST_SAVE = 1_000_000;
/** A save travels as a text within JSON, where each of its quotes takes two bytes. */
const SAVE_BODY = LARGEST_SAVE * 1.25;

const Nothing = v.object({});
const Save = v.pipe(
  v.string(),
  v.maxBytes(LARGEST_SAVE),
  v.check(text => v.is(v.pipe(v.string(), v.parseJson(), v.custom(isSaveRecord)), text)),
);

export function playerCommands({ database, settings, now }: Setup): Record<string, Command> {
  const players = new Players(database, now);
  const giftCodes = new Map(Object.entries(settings.giftCodes));

  return {
    checkTimeChange: command(Nothing, () => ({ bChange: false, serverTime: now() })),

    getUserCloudStorage: command(Nothing, async ({ uid }) => ({
      data: await players.readCloudSave(uid),
      bService: true,
    })),

    setUserCloudStorage: command(
      v.object({ data: Save }),
      async ({ uid, claimRoom }, { data }) => {
        claimRoom(Buffer.byteLength(data), await players.cloudSaveBytes(uid));
        await players.writeCloudSave(uid, data);
        return {};
      },
      SAVE_BODY,
    ),

    useCdkey: command(v.object({ cdkStr: v.string() }), async ({ uid, claimRoom }, { cdkStr }) => {
      const gift = giftCodes.get(cdkStr);
      if (gift) claimRoom(cdkStr.length);
      refuseUnless(gift && (await players.useGiftCode(uid, cdkStr)), 'Unknown or used code');
      return { data: Object.entries(gift).map(([goodsid, count]) => ({ goodsid, count })) };
    }),
  };
}
