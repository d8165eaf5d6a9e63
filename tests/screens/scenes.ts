/*
 * Names the screens that tests can open and supplies a game to open them in. `startMidGame` grows
 * a game the first time it is called, keeps its save as text in `midGame`, and loads later games
 * from that text, which spares them the growing. `showScreen` then runs the named scene in such a
 * game and steps the clock on by 60 frames.
 */
import { Panels } from '@/config/Panels';
import { Storage } from '@/foundation/Storage';
import { rewardedAds } from '@/host/rewardedAds';
import { ViewManager } from '@/ui/ViewManager';
import type { Game } from '../../tools/headless/Game';
import { type GameOptions, startGame } from '../../tools/headless/startGame';
import { growToMidGame } from '../../tools/shot/midGame';
import type { Scene } from '../../tools/shot/scene';
import arena from '../../tools/shot/scenes/arena';
import menus from '../../tools/shot/scenes/menus';
import pets from '../../tools/shot/scenes/pets';
import road from '../../tools/shot/scenes/road';
import role from '../../tools/shot/scenes/role';
import stones from '../../tools/shot/scenes/stones';

export const AD_MS = 1000;

const open = (panel: Panels) => () => ViewManager.openPanel(panel);

/** Every screen between battles, by the name under which it is pictured. */
export const screens: Record<string, Scene> = {
  ...{ ...role, ...stones, ...menus, ...road, ...arena, ...pets },
  PanelGemstone: open(Panels.PanelGemstone),
  PanelPet: open(Panels.PanelPet),
  PanelSetting: open(Panels.PanelSetting),
  PanelWardrobe: open(Panels.PanelWardrobe),
  PanelWing: open(Panels.PanelWing),
  PanelWingApprearance: open(Panels.PanelWingApprearance),
};

let midGame: string | undefined;

/** The game of a player in his second week. His ads last a second. */
export async function startMidGame(options: GameOptions = {}): Promise<Game> {
  let game: Game | undefined;
  // Looks up `game` when an ad ends, not now, as the host has to exist before the game it is
  // handed to.
  const ads = rewardedAds(onEnd => game?.world.clock.setTimeout(() => onEnd(true), AD_MS));
  const storage = midGame === undefined ? undefined : new Map([['vesqora', midGame]]);
  game = await startGame({ storage, host: [ads], seed: 5, ...options });
  if (storage) return game;
  growToMidGame();
  midGame = savedText(game);
  // `midGame` is set by now, so this call goes no deeper. The first caller too gets a game loaded
  // from the save, not the one that was grown.
  return startMidGame(options);
}

export function savedText(game: Game): string {
  // Brings the stored text up to the state in memory before it is read.
  Storage.write();
  return game.world.stored.get('vesqora') ?? '';
}

/** Opens a screen as for its picture, over whatever is open. */
export async function showScreen({ world }: Game, name: string): Promise<void> {
  const step = async (frames = 1) => {
    for (let frame = 0; frame < frames; frame++) {
      world.step();
      await world.settle();
    }
  };
  globalThis.vesqoraTest = { clock: world.clock, step, settle: () => world.settle(), draw() {}, drawCalls: () => 0 };
  await screens[name]();
  await step(60);
}
