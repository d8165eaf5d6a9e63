import { describe, expect, test } from 'vitest';
import { Panels } from '@/config/Panels';
import { type Point, Vec2 } from '@/engine/math/Vec2';
import { Storage } from '@/foundation/Storage';
import { rewardedAds } from '@/host/rewardedAds';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiList } from '@/toolkit/components/UiList';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { findTarget, tapTargetOf } from '@/toolkit/input/nearMisses';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { FguiTools } from '@/ui/touch/FguiTools';
import { ViewManager } from '@/ui/ViewManager';
import { isShown } from '../../tools/headless/findObjects';
import type { Game } from '../../tools/headless/Game';
import { startGame } from '../../tools/headless/startGame';
import { growToMidGame } from '../../tools/shot/midGame';
import type { Scene } from '../../tools/shot/scene';
import arena from '../../tools/shot/scenes/arena';
import menus from '../../tools/shot/scenes/menus';
import pets from '../../tools/shot/scenes/pets';
import road from '../../tools/shot/scenes/road';
import role from '../../tools/shot/scenes/role';
import stones from '../../tools/shot/scenes/stones';

const PHONE = { width: 360, height: 640 };
const LAPTOP = { width: 1440, height: 790 };
/** Of a list's cells, which all do the same. */
const CELLS = 2;
const TAPS = 8;
const AD_MS = 1000;

const open = (panel: Panels) => () => ViewManager.openPanel(panel);

const screens: Record<string, Scene> = {
  ...{ ...role, ...stones, ...menus, ...road, ...arena, ...pets },
  PanelGemstone: open(Panels.PanelGemstone),
  PanelPet: open(Panels.PanelPet),
  PanelSetting: open(Panels.PanelSetting),
  PanelWardrobe: open(Panels.PanelWardrobe),
  PanelWing: open(Panels.PanelWing),
  PanelWingApprearance: open(Panels.PanelWingApprearance),
};
/** The story has nothing to tap, the debug menus are not the player's, and the last states show nothing else to tap. */
const LEFT_OUT =
  /^PanelStartPlot|^PanelPicker|^PanelLabel|^looks|Apprearance-lock|-(buy|max|new|plain|hatching|crack|grow|light|empty)$/;
const names = Object.keys(screens).filter(name => !LEFT_OUT.test(name));

let midGame: string | undefined;

async function show(name: string, frameSize: typeof PHONE): Promise<Game> {
  let game: Game | undefined;
  const ads = rewardedAds(onEnd => game?.world.clock.setTimeout(() => onEnd(true), AD_MS));
  const storage = midGame === undefined ? undefined : new Map([['vesqora', midGame]]);
  game = await startGame({ storage, frameSize, host: [ads], seed: 5 });
  if (midGame === undefined) {
    growToMidGame();
    midGame = saved(game);
    return show(name, frameSize);
  }
  await showAgain(game, name);
  return game;
}

async function showAgain(game: Game, name: string): Promise<void> {
  const { world } = game;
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

function saved(game: Game): string {
  Storage.write();
  return game.world.stored.get('vesqora') ?? '';
}

/** What the player has, without the clock's notes. */
function belongings(game: Game): object {
  const { mgrGameTimer: _clock, ...rest } = JSON.parse(saved(game)).MAIN;
  return rest;
}

const targetAt = (place: Point) => tapTargetOf(findTarget(UiRoot.inst, place));

/** The middle of everything that can be tapped. */
function spots(): Map<string, Point> {
  const found = new Map<string, Point>();
  const visit = (object: UiObject, path: string) => {
    if (!isShown(object)) return;
    const { x, y } = FguiTools.getGlobalBoundingBox(object).center;
    if (object.isTapTarget && targetAt({ x, y }) === object) found.set(path, new Vec2(x, y));
    if (!(object instanceof UiComponent)) return;
    const children = object instanceof UiList ? object.children.slice(0, CELLS) : object.children;
    for (const child of children) visit(child, `${path}/${child.name || object.getChildIndex(child)}`);
  };
  for (const panel of ViewManager.getPanels()) visit(panel, panel.viewName);
  return found.set('the shade', { x: 8, y: 8 });
}

async function tapAt(game: Game, place: Point, times: number): Promise<object> {
  for (let tap = 0; tap < TAPS; tap++) {
    if (tap < times) game.touch(place);
    game.step(0.15);
    await game.world.settle();
  }
  game.step(AD_MS / 1000 + 1);
  await game.rest();
  return belongings(game);
}

describe('quick taps on anything', () => {
  test.each(names.map((name, index) => [name, index % 2 === 0 ? PHONE : LAPTOP] as const))(
    'in %s save no more than one does',
    async (name, frameSize) => {
      let game = await show(name, frameSize);
      for (const [path, place] of spots()) {
        const before = belongings(game);
        const hasChanged = JSON.stringify(await tapAt(game, place, TAPS)) !== JSON.stringify(before);
        if (hasChanged) {
          game = await show(name, frameSize);
          const pressed = targetAt(place);
          const afterOne = await tapAt(game, place, 1);
          // A button that stays may be meant again and again.
          const isGone = targetAt(place) !== pressed;
          game = await show(name, frameSize);
          if (isGone) expect(await tapAt(game, place, TAPS), path).toEqual(afterOne);
          if (isGone) game = await show(name, frameSize);
        } else {
          ViewManager.closeAllPanels(true);
          await showAgain(game, name);
        }
      }
      expect(game.errors).toEqual([]);
    },
  );
});
