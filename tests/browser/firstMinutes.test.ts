/*
 * Plays the first two stages as a new player would, on one page from loading to the unlocking of
 * runes. `see` lets game time pass until a condition holds and then takes a numbered picture;
 * `follow` adds a tap where the guide points. All of it works on the shared `game`, and each step
 * starts from the screen that the last one left, so the order of the calls is the story itself.
 */
import { rmSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { GamePage } from '../../tools/browser/GamePage';
import { Site } from '../../tools/browser/Site';
import { localService } from '../../tools/headless/localService';
import { BUILD } from '../../tools/paths';
import type * as firstMinutesPage from './pages/firstMinutes';

type Script = typeof firstMinutesPage;
type Sight = ReturnType<Script['look']>;

/** A picture of every screen on the way, for people to look at. */
const PICTURES = join(BUILD, 'first-minutes');
const GLANCE_SECONDS = 0.5;
const LONGEST_WAIT_SECONDS = 120;

let site: Site<Script>;
let game: GamePage<Script>;
let pictureCount = 0;

beforeAll(async () => {
  // Pictures of an earlier run would otherwise mix with the new ones, as their numbers and names
  // may differ.
  rmSync(PICTURES, { recursive: true, force: true });
  site = await Site.open({ script: 'tests/browser/pages/firstMinutes.ts', service: await localService() });
  game = await site.visit();
});

afterAll(() => site?.close());

async function picture(name: string): Promise<void> {
  pictureCount += 1;
  await game.shot(join(PICTURES, `${String(pictureCount).padStart(2, '0')}-${name}.png`));
}

/** Lets time pass until he sees what he waits for. In a battle he taps marks and takes forks meanwhile. */
async function playUntil(isThere: (sight: Sight) => unknown): Promise<Sight> {
  // At most 240 glances, half a game second apart. The condition is checked before any tap, so a
  // screen that is already there is left untouched.
  for (let seconds = 0; seconds < LONGEST_WAIT_SECONDS; seconds += GLANCE_SECONDS) {
    const sight = await game.call('look');
    if (isThere(sight)) return sight;
    // A fork goes before a mark when both are in sight.
    const spot = sight.arrow ?? sight.mark;
    if (spot) await game.tap(spot);
    await game.step(GLANCE_SECONDS);
  }
  throw new Error(`Waited in vain for ${isThere}: ${JSON.stringify(await game.call('look'))}\n${game.errors}`);
}

async function see(name: string, isThere: (sight: Sight) => unknown, afterSeconds = 1): Promise<void> {
  await playUntil(isThere);
  await game.step(afterSeconds);
  await picture(name);
}

const shows = (panel: string) => (sight: Sight) => sight.panels.some(name => name === panel);

/** Takes the next step of a guide, where its finger points. */
async function follow(guide: number, name: string): Promise<void> {
  await see(name, sight => sight.guide === guide && sight.guided);
  // Looks again, because a second has passed since the condition held and the finger may have
  // moved or gone.
  const { guided } = await game.call('look');
  if (guided) await game.tap(guided);
  await game.step(GLANCE_SECONDS);
}

async function tap(path: string): Promise<void> {
  const spot = await game.call('spotOf', path);
  if (spot) await game.tap(spot);
  await game.step(GLANCE_SECONDS);
}

test('a new player wins stage 1, grows, finds it all again after a reload and wins stage 2', async () => {
  await see('loading', shows('PanelLoading'), 0);
  await see('story', shows('PanelStartPlot'), 2.6);
  // The panel is there already, so each of these calls returns from playUntil at once. The 3.2
  // seconds afterwards are what brings the next page of the story.
  for (const page of [2, 3, 4, 5]) await see(`story-${page}`, shows('PanelStartPlot'), 3.2);

  await see('landing', shows('PanelGame'));
  await see('first-fight', sight => sight.isFighting);
  await see('fork', sight => sight.arrow, GLANCE_SECONDS);
  await follow(225, 'settlement');

  await follow(410, 'main-screen');
  await follow(410, 'level-up');
  await follow(240, 'bag');
  await follow(240, 'sword');
  await follow(240, 'armed');
  const grown = await game.call('progress');
  // Holds the state before the reload; the same object is compared with what the page has loaded
  // afterwards.
  expect(grown).toMatchObject({ stage: 2, level: 2, weapon: expect.any(String) });

  await game.reload();
  await see('after-reload', shows('PanelMain'));
  expect(await game.call('progress')).toEqual(grown);
  expect(await game.call('look')).toMatchObject({ panels: ['PanelMain'], guide: null });

  await tap('CC_imageFight');
  await see('road', shows('PanelMain'));
  await tap('CC_buttonEnter');
  await follow(140, 'first-mark');
  // `kills` may be missing outside a battle and then counts as none. Ten are needed.
  await see('five-marks', ({ kills = 0 }) => kills > 9);
  await see('second-settlement', shows('PanelGameSettlement'));
  expect(await game.call('progress')).toMatchObject({ stage: 3 });

  await tap('CC_buttonOk');
  await see('runes-open', shows('PanelUnlockNewPlayMethod'));
  expect(game.errors).toEqual([]);
}, 240_000);
