import { join } from 'node:path';
import { parseArgs } from 'node:util';
import sharp from 'sharp';
import { Site } from '../browser/Site';
import { buildContent } from '../buildGame';
import type * as inPage from './inPage';

const USAGE = `npm run shot -- NAME out.png [--size 720x1280]
npm run shot -- NAME NAME… FOLDER      one file each
npm run shot -- NAME NAME… out.png     side by side
npm run shot -- --all FOLDER
A name is a panel, a scene of tools/shot/scenes/ or a ui:// address.`;
const AT_ONCE = 3;

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { size: { type: 'string', default: '720x1280' }, all: { type: 'boolean' } },
});
const target = positionals.pop();
if (!target || (positionals.length === 0 && !values.all)) {
  console.error(USAGE);
  process.exit(1);
}

const [width, height] = values.size.split('x').map(Number);
buildContent();
const site = await Site.open<typeof inPage>({ script: 'tools/shot/inPage.ts' });

async function shoot(name: string, file?: string): Promise<Buffer> {
  const game = await site.visit({ size: [width, height] });
  await game.call('show', name).catch((error: Error) => game.errors.push(error.message));
  const picture = await game.shot(file);
  for (const error of new Set(game.errors)) console.error(`${name}: ${error}`);
  if (game.errors.length > 0) process.exitCode = 1;
  await game.close();
  return picture;
}

try {
  const names = values.all ? await (await site.visit()).call('names') : positionals;
  const isSheet = target.endsWith('.png');
  const pictures: Buffer[] = [];
  const waiting = names.entries();
  const work = async () => {
    for (const [index, name] of waiting) {
      pictures[index] = await shoot(name, isSheet ? undefined : join(target, `${name.replace(/.*\//, '')}.png`));
    }
  };
  await Promise.all(Array.from({ length: AT_ONCE }, work));
  if (isSheet)
    await (pictures.length > 1 ? sharp(pictures, { join: { across: 4 } }) : sharp(pictures[0])).toFile(target);
} finally {
  await site.close();
}
