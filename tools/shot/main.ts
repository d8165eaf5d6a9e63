/*
 * Command-line tool that photographs panels, scenes and components of the running game. It checks
 * the arguments, builds the content and opens the site, then lets a few pages work through one
 * shared queue of names. The first page grows the hero, and its stored record becomes the starting
 * point of them all, so that the pictures agree. The result is a file for each name, or a single
 * sheet if the target ends in ".png".
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import sharp from 'sharp';
import type { GamePage } from '../browser/GamePage';
import { Site } from '../browser/Site';
import { buildContent } from '../buildGame';
import type * as inPage from './inPage';

const USAGE = `npm run shot -- NAME out.png
npm run shot -- NAME NAME… FOLDER      one file each
npm run shot -- NAME NAME… out.png     side by side
npm run shot -- --all FOLDER           every panel
npm run shot -- --states FOLDER        every other scene
A name is a panel, a scene of tools/shot/scenes/ or a ui:// address.
Options: --size 720x1280, --hero new|mid|late, --notch`;
const AT_ONCE = 3;
const HEROES: inPage.Hero[] = ['new', 'mid', 'late'];
const NOTCH = { top: 88, bottom: 60 };

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    all: { type: 'boolean' },
    states: { type: 'boolean' },
    size: { type: 'string', default: '720x1280' },
    hero: { type: 'string', default: 'mid' },
    notch: { type: 'boolean' },
  },
});
/**
 * Taken off first, so that what remains in the list are names.
 */
const target = positionals.pop();
const hero = HEROES.find(name => name === values.hero);
if (!target || !hero || (positionals.length === 0 && !values.all && !values.states)) {
  console.error(USAGE);
  process.exit(1);
}

const [width, height] = values.size.split('x').map(Number);
await buildContent();
// Without a graphics card, composing the page on the emulated one costs more than drawing the game.
const site = await Site.open<typeof inPage>({
  script: 'tools/shot/inPage.ts',
  switches: ['--disable-gpu-compositing'],
});

type Game = GamePage<typeof inPage>;

function report(name: string, game: Game): void {
  // Emptying the list keeps these errors from being reported again with the next picture, and the
  // set folds repeats into one line.
  for (const error of new Set(game.errors.splice(0))) {
    console.error(`${name}: ${error}`);
    // Sets the code without exiting, so the remaining pictures are still taken.
    process.exitCode = 1;
  }
}

async function prepare(game: Game, stored: Record<string, string>): Promise<void> {
  await game.startFrom(stored);
  if (values.notch) await game.devTools.send('Emulation.setSafeAreaInsetsOverride', { insets: NOTCH });
}

/** A reload costs a fraction of a new window, and leaves as little of the last scene. */
async function shoot(game: Game, name: string): Promise<Buffer> {
  await game.reload();
  // A failed scene joins the page's errors; the picture is taken all the same and the queue goes
  // on.
  await game.call('show', name).catch((error: Error) => game.errors.push(error.message));
  const picture = await game.shot();
  report(name, game);
  return picture;
}

try {
  const games = await Promise.all(Array.from({ length: AT_ONCE }, () => site.visit({ size: [width, height] })));
  const names = [
    ...positionals,
    ...(values.all ? await games[0].call('panelNames') : []),
    ...(values.states ? await games[0].call('stateNames') : []),
  ];
  const stored = await games[0].call('grow', hero);
  report(`the ${hero} hero`, games[0]);

  const isSheet = target.endsWith('.png');
  if (!isSheet) mkdirSync(target, { recursive: true });
  const pictures: Buffer[] = [];
  // One iterator for all pages: each takes the next name when it is free. Of five names, three are
  // taken at once, and the page that finishes first takes the fourth.
  const waiting = names.entries();
  const work = async (game: Game) => {
    await prepare(game, stored);
    for (const [index, name] of waiting) {
      // Stored by place and not by time of finishing, so the sheet keeps the order of the names.
      pictures[index] = await shoot(game, name);
      if (!isSheet) writeFileSync(join(target, `${name.replace(/.*\//, '')}.png`), pictures[index]);
    }
  };
  await Promise.all(games.map(work));
  // Up to four stand in a row, so six pictures make rows of four and two. A single picture skips
  // the joining.
  if (isSheet)
    await (pictures.length > 1
      ? sharp(pictures, { join: { across: Math.min(4, pictures.length) } })
      : sharp(pictures[0])
    ).toFile(target);
} finally {
  await site.close();
}
