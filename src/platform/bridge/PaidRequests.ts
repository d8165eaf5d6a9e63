import * as v from 'valibot';
import { world } from '@/engine/world';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { plainText } from '@/foundation/helpers/data';
import type { HostData } from '@/foundation/messages/HostMessages';
import { Storage } from '@/foundation/Storage';
import { Tools } from '@/foundation/Tools';
import { grantableRewards } from '../results/fields';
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
/** Mistyped gift codes stay open, since their refusal may have been a lost line. */
const MOST_KEPT = 50;

const requestsSchema = v.fallback(v.record(v.string(), v.string()), () => ({}));
/** By what they are about: their ids, which begin with the time of asking, and get a minus sign once they have paid. */
type Requests = v.InferOutput<typeof requestsSchema>;

/**
 * One request, one reward. Hosts are slow, lose answers and repeat them, a player taps again, and the game may start
 * anew in between. So the save record keeps each request: open under an id of its own, or paid.
 */
export class PaidRequests {
  private static readonly awaited = new Awaited();
  /** By game: whether the host's list offers it as not yet received, and it has not paid since. */
  private static readonly offers = new Map<string, boolean>();
  private static isListDue = true;

  static reset(): void {
    this.awaited.clear();
    this.offers.clear();
    this.isListDue = true;
  }

  /** Hears the host's list of the games that pay. One that nobody asked for may be out of date, so it offers nothing anew. */
  static noteGames(games: readonly HostData[]): void {
    if (this.isListDue) this.offers.clear();
    for (const { index, bReceived } of games) {
      const name = nameOf(GAME_REWARD, { gameIndex: index });
      if (this.isListDue || bReceived) this.offers.set(name, !bReceived);
      // Or it is the next day's, so the game pays once a day, as an unlisted one does.
      else if (!this.offers.get(name)) this.offers.delete(name);
    }
    this.isListDue = false;
  }

  /** Whether an answer may still come by that path. */
  static isAwaited(path: string): boolean {
    return this.awaited.has(path);
  }

  /** Opens a request, unless it is open or promises nothing, and answers its id. */
  static open(command: string, data?: object | null): string {
    const { type }: HostData = { ...data };
    if (command === '/c/openJump' && type === 'reward') this.isListDue = true;
    const path = ANSWER_PATHS[command];
    if (!path) return '';
    this.awaited.start(path);
    const requests = readRequests();
    const name = nameOf(path, data);
    const id = isOpen(requests[name]) ? requests[name] : `${world.clock.now()}-${Math.floor(1e9 * world.random())}`;
    if (!this.isPromising(name, requests[name], { ...data })) return id;
    for (const each of [path, name]) if (!isOpen(requests[each])) requests[each] = id;
    writeRequests(requests);
    Storage.requestFlush();
    return id;
  }

  /** Whether an answer may be acted on: not when it repeats a success. One that was never asked for counts once. */
  static accepts(path: string, data: HostData): boolean {
    if (!Object.values(ANSWER_PATHS).includes(path)) return true;
    this.awaited.end(path);
    if (Number(data.code) !== 1 || (path === GAME_REWARD && grantableRewards(data.rewards).length === 0)) return true;
    const requests = readRequests();
    const named = nameOf(path, data);
    const name = named === GAME_REWARD ? unpaidGame(requests) : named;
    const asked = requests[name];
    // The repetition may come after the player has tried the same gift code again. A record that has replaced the one
    // that asked knows of neither, and gets the reward.
    if (isPaid(asked) || (asked && data.requestId && data.requestId !== asked)) return false;
    if (this.offers.has(name)) this.offers.set(name, false);
    const paid = `-${asked ?? world.clock.now()}`;
    writeRequests({ ...requests, [path]: paid, [name]: paid });
    return true;
  }

  /** A plain icon promises nothing, a listed game what the host says, and any other or a gift code pays once a day. */
  private static isPromising(name: string, last: string | undefined, { type, gameIndex, cdkStr }: HostData): boolean {
    if (type === 'single' || type === 'list') return false;
    return this.offers.get(name) ?? ((gameIndex ?? cdkStr) === undefined || !wasPaidToday(last));
  }
}

/** What a request is about, which some answers repeat: a subscription, a gift code or a game. */
function nameOf(path: string, data?: object | null): string {
  const { subscribeId, cdkStr, gameIndex }: HostData = { ...data };
  return [path, subscribeId ?? cdkStr ?? gameIndex].flat().map(plainText).filter(Boolean).join(' ');
}

const isOpen = (request?: string) => Number.parseInt(request ?? '', 10) > 0;
/** Older records hold an empty text for it. */
const isPaid = (request?: string) => request !== undefined && !isOpen(request);

function wasPaidToday(request = ''): boolean {
  const askedAt = -Number.parseInt(request, 10) / 1000;
  return Tools.isOneDay(askedAt, world.clock.now() / 1000);
}

/** Few hosts say which game they pay for, so any that the player has tried and that has yet to pay will do. */
function unpaidGame(requests: Requests): string {
  return Object.keys(requests).findLast(name => name.startsWith(GAME_REWARD) && isOpen(requests[name])) ?? GAME_REWARD;
}

const readRequests = () => v.parse(requestsSchema, FrameworkAdapter.RecordManager_getData(RECORD_KEY));

function writeRequests(requests: Requests): void {
  FrameworkAdapter.RecordManager_setData(RECORD_KEY, Object.fromEntries(Object.entries(requests).slice(-MOST_KEPT)));
}
