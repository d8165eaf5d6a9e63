import { rmSync } from 'node:fs';
import { join } from 'node:path';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import type { GamePage } from '../../tools/browser/GamePage';
import { Site } from '../../tools/browser/Site';
import { BUILD } from '../../tools/paths';
import type * as windowsPage from './pages/windows';

type Script = typeof windowsPage;
type Sight = ReturnType<Script['look']>;

/** A desktop, a laptop, a turned phone and a very tall one. Each has a border, and each of another width. */
const WINDOWS = [
  [1920, 950],
  [360, 900],
  [1280, 720],
  [844, 390],
] as const;
/** A picture of every fight in every window, for people to look at. */
const PICTURES = join(BUILD, 'windows');
const LONGEST_WAIT_SECONDS = 180;

let site: Site<Script>;
let game: GamePage<Script>;

beforeAll(async () => {
  rmSync(PICTURES, { recursive: true, force: true });
  site = await Site.open({ script: 'tests/browser/pages/windows.ts', switches: ['--disable-gpu-compositing'] });
});

beforeEach(async () => {
  game = await site.visit({ size: [1440, 800] });
});

afterEach(async () => {
  await game.close();
  expect(game.errors).toEqual([]);
});

afterAll(() => site?.close());

/** Lets the fight go on. Nothing may be astray in any of its frames. */
async function watch(seconds: number): Promise<string[]> {
  const { seen, astray } = await game.call('watch', seconds);
  expect(astray).toEqual([]);
  return seen;
}

/** Clicks marks and arrows until he sees what he waits for. Answers all that he saw on the way. */
async function playUntil(isThere: (sight: Sight, seen: Set<string>) => unknown): Promise<Set<string>> {
  const seen = new Set<string>();
  for (let seconds = 0; seconds < LONGEST_WAIT_SECONDS; seconds += 0.5) {
    const sight = await game.call('look');
    if (isThere(sight, seen)) return seen;
    const spot = sight.arrow ?? sight.mark;
    if (spot) await game.click(spot);
    for (const thing of await watch(0.5)) seen.add(thing);
  }
  throw new Error(`Waited in vain for ${isThere}: ${JSON.stringify(await game.call('look'))}`);
}

async function inEveryWindow(name: string, play: () => Promise<unknown>): Promise<void> {
  for (const [width, height] of WINDOWS) {
    await game.resize(width, height);
    await play();
    await game.shot(join(PICTURES, `${name}-${width}x${height}.png`));
  }
}

async function click(path: string): Promise<void> {
  const spot = await game.call('spotOf', path);
  if (spot) await game.click(spot);
  await game.step(1.5);
}

/** Clicks into the guide's hole, after having seen it on its target in every window. */
async function followGuide(name: string, target: string): Promise<void> {
  await game.step(1);
  await inEveryWindow(name, async () => {
    await watch(0.1);
    const { x = 0, y = 0 } = (await game.call('spotOf', target)) ?? {};
    const { x: holeX = 0, y: holeY = 0 } = (await game.call('look')).guided ?? {};
    // At the edge of the screen the hole is a little smaller than its target.
    expect(Math.hypot(holeX - x, holeY - y)).toBeLessThan(5);
  });
  await click(target);
}

async function followAllGuides(): Promise<void> {
  const { guided } = await game.call('look');
  if (!guided) return;
  await game.click(guided);
  await game.step(1.5);
  await followAllGuides();
}

test("a new player with a mouse finds arrows, loot, runes and his guides' holes while the window changes", async () => {
  const seen = await playUntil(sight => sight.arrow);
  await inEveryWindow('fork', async () => expect(await watch(0.2)).toContain('arrow'));
  const { arrow } = await game.call('look');
  if (arrow) await game.click(arrow);
  expect((await game.call('look')).arrow).toBeUndefined();

  const seenLater = await playUntil(sight => sight.guided);
  expect([...seen, ...seenLater]).toEqual(expect.arrayContaining(['hero', 'map', 'number', 'loot']));
  await followGuide('settlement', 'PanelGameSettlement/CC_buttonOk');
  await followAllGuides();
  await click('CC_imageFight');
  await click('CC_buttonEnter');

  expect(await playUntil(sight => sight.guided)).toContain('rune');
  await followGuide('first-mark', 'PanelGame/CC_mark3');
  await game.resize(360, 900);
  await playUntil((_, seen) => seen.has('rune'));
});

test.each(['boss', 'realm', 'duel'] as const)(
  '%s: the hero and his numbers are in place in every window',
  async fight => {
    await game.call('open', fight);
    if (fight === 'boss') await playUntil((_, seen) => seen.has('boss'));
    await inEveryWindow(fight, () => playUntil((_, seen) => seen.has('number')));
  },
);

test('in the side game a dragged mouse steers in every window, and the hero stays in sight', async () => {
  await game.call('open', 'melee');
  await inEveryWindow('melee', async () => {
    const { mouse } = game.page;
    const { x = 0, y = 0 } = (await game.call('spotOf', 'CustomJoystick')) ?? {};
    const before = await game.call('brawlerX');
    await mouse.move(x, y);
    await mouse.down();
    await mouse.move(x + 80, y);
    expect(await watch(1)).toContain('hero');
    await mouse.up();
    expect((await game.call('brawlerX')) - before).toBeGreaterThan(100);
  });
});
