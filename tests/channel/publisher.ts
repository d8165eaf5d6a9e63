import { CustomChannelSlot } from '@/channel/slots/CustomChannelSlot';
import { ITEM_ID } from '@/config/Const';
import type { Feature } from '@/host/Host';
import { mgrItems } from '@/systems/mgrItems';
import { ObjectFactory } from '@/toolkit/ObjectFactory';
import { ViewManager } from '@/ui/ViewManager';
import { TABLES } from '../../content/tables/database';
import type { Game } from '../../tools/headless/Game';
import { type GameOptions, startGame } from '../../tools/headless/startGame';
import { sampleChannel } from '../../tools/shot/sampleChannel';
import { withTables } from '../withTables';

/** A small panel in which every module may have a slot. */
export const OWNER = 'PanelShortcut2';
/** The switch of all these slots and of the triggers. */
export const RATIO = 'a_leisure_ratios';
export const FAVORITE_COINS = 70;
export const DAY_MS = 86_400_000;

const { channel_module_db: shipped } = TABLES;
const modules = {
  ...shipped,
  favorite: { ...shipped.favorite, rewards: [[ITEM_ID.COIN, FAVORITE_COINS]] },
  age: { ...shipped.favorite, id: 'age', moduleClassName: 'ChannelModuleAgeInfo' },
  chat: { ...shipped.favorite, id: 'chat', moduleClassName: 'ChannelModuleJoinQQGroup' },
};

/** The shipped tables with a slot row for every module, and for some a trigger on the opening of the owner. */
function ownerTables(triggered: string[]) {
  const rowOf = (moduleId: string) => ({ moduleId, viewName: OWNER, ratioCopId: RATIO, ratioCopIndex: 0 });
  const trigger = { viewEventUrl: `event://${OWNER}/open`, condition: '' };
  return withTables({
    channel_module_db: modules,
    channel_slot_db: Object.fromEntries(Object.keys(modules).map(id => [id, { [OWNER]: rowOf(id) }])),
    channel_trigger_db: Object.fromEntries(triggered.map(id => [id, [{ ...rowOf(id), ...trigger }]])),
  });
}

export interface PublisherOptions extends GameOptions {
  triggered?: string[];
  /** Goes over the host that has every feature. */
  except?: Feature;
}

export function startAtPublisher({ triggered = [], except = {}, ...options }: PublisherOptions = {}): Promise<Game> {
  return startGame({ host: [sampleChannel(), except], readFile: ownerTables(triggered), ...options });
}

/** Opens the owner anew with a slot in it, 100 units wide at (180, 640) of a 720 by 1280 screen. No time passes for the slot. */
export async function placeSlot(game: Game, moduleId: string, userData?: string): Promise<CustomChannelSlot> {
  await clearScreen(game);
  const panel = await game.open(OWNER);
  const slot = ObjectFactory.createObject(CustomChannelSlot.getResourceName(), userData);
  if (!(slot instanceof CustomChannelSlot)) throw new Error('The slot has no class.');
  slot.title = moduleId;
  slot.setSize(100, 92);
  slot.setPosition(180 - (720 - panel.width) / 2, panel.height / 2);
  panel.addChild(slot);
  return slot;
}

export async function showSlot(game: Game, moduleId: string, userData?: string): Promise<CustomChannelSlot> {
  const slot = await placeSlot(game, moduleId, userData);
  game.step(0.5);
  return slot;
}

/** Closes all panels, and those that wait their turn to show a reward. */
export async function clearScreen(game: Game): Promise<void> {
  do {
    ViewManager.closeAllPanels(true);
    game.step(0.3);
    await game.rest();
  } while (game.panels.length > 0);
}

export const sent = (game: Game, command: string) =>
  game.requests.filter(({ cmd }) => cmd === `/c/${command}`).map(({ data }) => data);

/** How much of an item an action brings, once the host has answered. */
export async function gainOf(game: Game, action: () => unknown, itemId: string = ITEM_ID.COIN): Promise<number> {
  const before = mgrItems.getItemAmount(itemId);
  await action();
  game.step(0.3);
  return mgrItems.getItemAmount(itemId) - before;
}
