import * as v from 'valibot';
import { world } from '@/engine/world';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { plainText } from '@/foundation/helpers/data';
import type { HostData } from '@/foundation/messages/HostMessages';
import { Storage } from '@/foundation/Storage';
import { Awaited } from './Awaited';

const GAME_REWARD = '/c/jumpOtherGameRewardResult';
/** The commands that pay at every success, with the path of their answers. Where a cap holds, repetitions do no harm. */
const ANSWER_PATHS: Partial<Record<string, string>> = {
  '/c/addGameToMyFavorite': '/c/addGameToMyFavoriteResult',
  '/c/addSubscribe': '/c/addSubscribeResult',
  '/c/jumpOtherGame': GAME_REWARD,
  '/c/useCdkey': '/c/useCdkey',
};

const RECORD_KEY = 'PaidRequests';
/** What stands in place of an id once a request has paid. */
const PAID = '';
/** Mistyped gift codes stay open, since their refusal may have been a lost line. */
const MOST_KEPT = 50;

const requestsSchema = v.fallback(v.record(v.string(), v.string()), {});
type Requests = v.InferOutput<typeof requestsSchema>;

/**
 * One request, one reward. Hosts are slow, lose answers and repeat them, a player taps again, and the game may start
 * anew in between. So the save record keeps each request: open under an id of its own, or paid.
 */
export class PaidRequests {
  private static readonly awaited = new Awaited();

  static reset(): void {
    this.awaited.clear();
  }

  /** Whether an answer may still come by that path. */
  static isAwaited(path: string): boolean {
    return this.awaited.has(path);
  }

  /** Opens a request, unless it is open, and answers its id. */
  static open(command: string, data?: object | null): string {
    const path = ANSWER_PATHS[command];
    if (!path) return '';
    this.awaited.start(path);
    const requests = readRequests();
    const names = [path, nameOf(path, data)];
    for (const name of names) requests[name] ||= `${world.clock.now()}-${Math.floor(1e9 * world.random())}`;
    writeRequests(requests);
    Storage.requestFlush();
    return requests[names[1]];
  }

  /** Whether an answer may be acted on: not when it repeats a success. One that was never asked for counts once. */
  static accepts(path: string, data: HostData): boolean {
    if (!Object.values(ANSWER_PATHS).includes(path)) return true;
    this.awaited.end(path);
    if (Number(data.code) !== 1) return true;
    const requests = readRequests();
    const name = path === GAME_REWARD ? unpaidGame(requests) : nameOf(path, data);
    const asked = requests[name];
    // The repetition may come after the player has tried the same gift code again. A record that has replaced the one
    // that asked knows of neither, and gets the reward.
    if (asked === PAID || (asked && data.requestId && data.requestId !== asked)) return false;
    writeRequests({ ...requests, [path]: PAID, [name]: PAID });
    return true;
  }
}

/** What a request is about, which some answers repeat: a subscription, a gift code or a game. */
function nameOf(path: string, data?: object | null): string {
  const { subscribeId, cdkStr, gameIndex }: HostData = { ...data };
  return [path, subscribeId ?? cdkStr ?? gameIndex].flat().map(plainText).filter(Boolean).join(' ');
}

/** Hosts don't say which game they pay for, so any that the player has tried and that has yet to pay will do. */
function unpaidGame(requests: Requests): string {
  return Object.keys(requests).findLast(name => name.startsWith(GAME_REWARD) && requests[name]) ?? GAME_REWARD;
}

const readRequests = () => v.parse(requestsSchema, FrameworkAdapter.RecordManager_getData(RECORD_KEY));

function writeRequests(requests: Requests): void {
  FrameworkAdapter.RecordManager_setData(RECORD_KEY, Object.fromEntries(Object.entries(requests).slice(-MOST_KEPT)));
}
