import { readBuiltFile } from '@/engine/headless/builtFiles';
import { type HeadlessOptions, HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { Global } from '@/foundation/Global';
import { emptySaveRecord } from '@/foundation/record/SaveRecord';
import { basics } from '@/host/basics';
import { type Feature, type Fields, Host } from '@/host/Host';
import { publishMiddleware } from '@/platform/bridge/TavoSdkMiddleware';
import { mgrItems } from '@/systems/mgrItems';
import { Game } from './Game';

export interface GameOptions extends HeadlessOptions {
  /** The highest unlocked stage. */
  stage?: number;
  /** By item id: how much the bag holds. */
  items?: Record<string, number>;
  /** Entries of the save record, such as `{ mgrRole: { level: 9 } }`. They go over a record in `storage`. */
  record?: Record<string, object>;
  /** Somebody who has never fought, and so gets the opening story. Anybody else gets the main screen. */
  newPlayer?: boolean;
  /** Leaves open what the loading screen opens. By default only a new player's first screen stays. */
  firstScreen?: boolean;
  /** Tutorial guides are off unless this is true. */
  guides?: boolean;
  /** What a host can do beyond telling its name and the time. Without this or `switches` there is no host. */
  host?: Feature[];
  /** Remote switches, as the host sends them. */
  switches?: Record<string, string | number | boolean>;
}

/** Starts the real game without a screen, and returns when its loading screen has gone. One game runs at a time. */
export async function startGame(options: GameOptions = {}): Promise<Game> {
  const game = prepareGame(options);
  await game.restart();
  for (const [itemId, amount] of Object.entries(options.items ?? {})) {
    mgrItems.addItemAmount(itemId, amount - mgrItems.getItemAmount(itemId));
  }
  return game;
}

/** The game before its launch, for watching the start-up itself: `launch` it and step it. */
export function prepareGame(options: GameOptions = {}): Game {
  const world = new HeadlessWorld({ readFile: readBuiltFile, ...options });
  writeRecord(world.stored, options);
  const { guides = false, firstScreen = options.newPlayer ?? false } = options;
  const game = new Game(world, { guides, firstScreen });
  if (options.host || options.switches) installHost(game, options);
  return game;
}

function writeRecord(stored: Map<string, string>, { stage, record, newPlayer, storage }: GameOptions): void {
  // A storage that is given alone stays as it is, even a damaged one.
  if (!stage && !record && (newPlayer || storage)) return;

  const text = stored.get(Global.RECORD_DATA_KEY);
  const saved = text ? JSON.parse(text) : emptySaveRecord();
  const fights = { stageRevengeCount: newPlayer ? 0 : 1 };
  const progress = stage ? { curStageId: stage, curSelectStageId: stage } : {};
  const mgrGameStage = { ...fights, ...saved.MAIN.mgrGameStage, ...progress, ...record?.mgrGameStage };
  stored.set(Global.RECORD_DATA_KEY, JSON.stringify({ ...saved, MAIN: { ...saved.MAIN, ...record, mgrGameStage } }));
}

function installHost(game: Game, { host = [], switches = {} }: GameOptions): void {
  const { world } = game;
  const texts: Fields = Object.fromEntries(Object.entries(switches).map(([id, value]) => [id, String(value)]));
  const middleware = publishMiddleware(world.globals);
  game.host = new Host(middleware, [basics(() => world.clock.now()), ...host, { switches: texts }]);
  game.host.install();

  const { request } = middleware;
  middleware.request = text => {
    game.requests.push(JSON.parse(text));
    return request(text);
  };
}
