import type { ItemPair } from '@/config/Const';
import { db } from '@/config/db';
import { isMap, plainText } from '@/foundation/helpers/data';
import { type MessageKey, MsgHandler, type Payload } from '@/foundation/MsgHandler';
import type { HostData, HostHandler } from '../bridge/SdkLink';

export type ResultTable = Record<`/c/${string}`, HostHandler>;

/** Code 1 is success, as a number or as a text. */
export const succeeded = (data: HostData) => Number(data.code) === 1;

export const textOf = (value: unknown) => (value ? plainText(value) : '');

/** The maps in a list; none for anything else. */
export const listOf = (value: unknown): HostData[] => (Array.isArray(value) ? value.filter(isMap) : []);

export function pick<Field extends string>(data: HostData, ...fields: Field[]): { [Name in Field]?: unknown } {
  const picked: { [Name in Field]?: unknown } = {};
  for (const field of fields) picked[field] = data[field];
  return picked;
}

/** Whether a command succeeded, with these fields of its result as they came. */
export const outcome = <Field extends string>(data: HostData, ...fields: Field[]) => ({
  bSuccessful: succeeded(data),
  ...pick(data, ...fields),
});

/** A handler that sends a result on as a bus message. */
export function relay<Key extends MessageKey>(key: Key, payloadOf: (data: HostData) => Payload<Key>): HostHandler {
  return data => MsgHandler.sendMsg<MessageKey>(key, payloadOf(data));
}

export const whole = (data: HostData) => data;
export const nothing = () => undefined;

/** Of the [item id, amount] pairs that a host names, those that can be granted: known items in whole positive amounts. */
export function grantableRewards(pairs: unknown): ItemPair[] {
  if (!Array.isArray(pairs)) return [];
  return pairs
    .filter(Array.isArray)
    .map(([itemId, amount]): ItemPair => [textOf(itemId), typeof amount === 'string' ? Number(amount) : amount])
    .filter(([itemId, amount]) => db.get_from_item_db(itemId, true) && Number.isSafeInteger(amount) && amount > 0);
}
