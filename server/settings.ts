import { readFileSync } from 'node:fs';
import * as v from 'valibot';

const Amount = v.pipe(v.number(), v.safeInteger(), v.minValue(1));

const SettingsFile = v.strictObject({
  /** Remote switches by id. They override the game's own values. */
  switches: v.optional(v.record(v.string(), v.union([v.string(), v.number(), v.boolean()])), {}),
  /** What each gift code gives, as amounts by item id. */
  giftCodes: v.optional(v.record(v.string(), v.record(v.string(), Amount)), {}),
  /** The user ids that may open the debug menu. */
  debugWhiteList: v.optional(v.array(v.string()), []),
  /** The addresses or networks of the proxies in front of the service. */
  proxies: v.optional(v.array(v.string()), []),
});

export type Settings = v.InferOutput<typeof SettingsFile>;

export function readSettings(file: string): Settings {
  try {
    return v.parse(SettingsFile, JSON.parse(readFileSync(file, 'utf8')));
  } catch (error) {
    throw new Error(`${file}:\n${v.isValiError(error) ? v.summarize(error.issues) : error}`);
  }
}
