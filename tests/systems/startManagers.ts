import { Initializer } from '@/app/Initializer';
import { DbManager } from '@/config/DbManager';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { Global } from '@/foundation/Global';
import { type MessageKey, MsgHandler } from '@/foundation/MsgHandler';
import { GameManager } from '@/foundation/managers/GameManager';
import { Manager } from '@/foundation/managers/Manager';
import { resetFoundation } from '@/foundation/resetFoundation';
import { Storage } from '@/foundation/Storage';
import { basics } from '@/host/basics';
import { type Feature, type Fields, Host } from '@/host/Host';
import { rewardedAds } from '@/host/rewardedAds';
import { publishMiddleware } from '@/platform/bridge/TavoSdkMiddleware';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { mgrItems } from '@/systems/mgrItems';
import { ViewManager } from '@/ui/ViewManager';
import database from '../../content/tables/database';

export const HOUR = 3600;
export const DAY = 24 * HOUR;

export interface ManagersOptions {
  seed?: number;
  /** The device's date at the start. Without it, a Monday at noon. */
  now?: Date;
  /** Entries of the save record, by manager. */
  record?: Record<string, unknown>;
  items?: Record<string, number>;
  /** Changes this run's copy of the tables before any manager loads. */
  editTables?: () => void;
  host?: Feature;
  readFile?: (file: string) => Uint8Array;
}

/** The real managers on the real tables, without the loading screen and, unless `readFile` is given, any resources. */
export function startManagers(options: ManagersOptions = {}) {
  const { seed, now, record, items = {}, editTables, host = {}, readFile } = options;
  const storage = new Map<string, string>();
  if (record) storage.set(Global.RECORD_DATA_KEY, JSON.stringify({ MAIN: record, __version__: 1 }));
  const world = new HeadlessWorld({ seed, now: now?.getTime(), storage, readFile });
  const tables = editTables ? structuredClone(database) : database;

  const middleware = publishMiddleware(world.globals);
  const installed = new Host(middleware, [basics(() => world.clock.now()), rewardedAds(end => end(true)), host]);
  installed.install();
  const sent: { cmd: string; data: Fields }[] = [];
  const { request } = middleware;
  middleware.request = text => {
    sent.push(JSON.parse(text));
    return request(text);
  };

  const launch = () => {
    world.start(resetFoundation);
    ViewManager.init(Global.RESOLUTION_CONFIG);
    Initializer.init();
    DbManager.install(tables);
    editTables?.();
    Manager.loadAllManagers();
    GameManager.loadAllManagers();
    mgrGameTimer.syncRealWorldTime();
    world.advance(0.2);
  };
  launch();
  for (const [itemId, amount] of Object.entries(items)) mgrItems.addItemAmount(itemId, amount);

  return {
    world,
    host: installed,
    /** The data of the commands of one path that went to the host. */
    sent: (cmd: string) => sent.filter(message => message.cmd === cmd).map(message => message.data),
    errors: () => world.logs.filter(line => line.level === 'error').map(line => line.text),
    /** Lets time pass as for a hidden page, then runs the timers that were missed. */
    skip(seconds: number): void {
      world.clock.skip(seconds * 1000);
      world.step(2);
    },
    /** Closes the game once what it asked to write is written, and opens it again. */
    restart(): void {
      Storage.flush();
      launch();
    },
  };
}

/** Collects the payloads of a message. */
export function listenTo<Key extends MessageKey>(key: Key): unknown[] {
  const payloads: unknown[] = [];
  MsgHandler.registerListeners({ bCallerValid: true }, { [key]: (payload: unknown) => payloads.push(payload) });
  return payloads;
}

export function amountOf(itemId: string): number {
  return mgrItems.getItemAmount(itemId);
}

/** For what a test has just made sure of. */
export function present<Value>(value: Value | null | undefined): Value {
  if (value === null || value === undefined) throw new Error('Expected a value.');
  return value;
}
