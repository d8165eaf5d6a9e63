import * as v from 'valibot';
import { isItem } from '@/contract/tables';
import { type Command, command } from './command';
import { isIntact } from './isIntact';
import { isSaveText } from './isSaveText';
import { Players } from './Players';
import { refuseUnless } from './Refusal';
import type { Setup } from './Setup';

/** A record at the last stage, with full bags, has 120 kB. Relics and gemstones have no bag that fills, and get the rest. */
const LARGEST_SAVE = 3_000_000;
/** A save travels as a text within JSON, where each of its quotes takes two bytes. */
const SAVE_BODY = LARGEST_SAVE * 1.25;

const Nothing = v.object({});
/** A request that is sent again, since its answer was lost, comes with the same id. */
const GiftRequest = v.object({ cdkStr: v.string(), requestId: v.optional(v.string()) });
const Save = v.pipe(v.string(), v.maxBytes(LARGEST_SAVE));

export function playerCommands(setup: Setup): Record<string, Command> {
  const { database, now } = setup;
  const players = new Players(database, now);
  const giftCodes = readGiftCodes(setup);

  return {
    checkTimeChange: command(Nothing, () => ({ bChange: false, serverTime: now() })),

    getUserCloudStorage: command(Nothing, async ({ uid }) => {
      const save = await players.readCloudSave(uid);
      if (save && isIntact(save)) return save;
      // The game replaces a copy whose text is no record. So it hears of a damaged one from here alone.
      return { data: save ? 'damaged' : '', bService: true };
    }),

    setUserCloudStorage: command(
      v.object({ data: Save }),
      async ({ uid, claimRoom }, { data }, packed) => {
        claimRoom(packed?.length ?? Buffer.byteLength(data), await players.cloudSaveBytes(uid));
        refuseUnless(await isSaveText(data), 'Not a save record', 400);
        refuseUnless(await players.writeCloudSave(uid, packed ?? data), 'No session', 401);
        return {};
      },
      SAVE_BODY,
    ),

    useCdkey: command(GiftRequest, async ({ uid, claimRoom }, { cdkStr, requestId = null }) => {
      const gift = giftCodes.get(cdkStr);
      if (gift) claimRoom(cdkStr.length + (requestId?.length ?? 0));
      refuseUnless(gift && (await players.useGiftCode(uid, cdkStr, requestId)), 'Unknown or used code');
      return { cdkStr, requestId, data: Object.entries(gift).map(([goodsid, count]) => ({ goodsid, count })) };
    }),
  };
}

/** A code for an item that the game doesn't know would be used up for nothing, so the service doesn't start with one. */
function readGiftCodes({ settings, tables }: Setup): Map<string, Record<string, number>> {
  for (const [code, gift] of Object.entries(settings.giftCodes)) {
    const unknown = Object.keys(gift).find(itemId => !isItem(itemId, tables));
    if (unknown) throw new Error(`The gift code "${code}" gives "${unknown}", which is no item of the game.`);
  }
  return new Map(Object.entries(settings.giftCodes));
}
