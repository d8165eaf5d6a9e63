import { strToU8, zlibSync } from 'fflate';
import { filesBelow, filesIn, foldersIn, importDefault, stem } from './files';
import type { Step } from './Output';
import { packageOf, resourceBehind } from './references';

// The content that is written in TypeScript: tables, UI packages, prefabs and plain data.

const CODE = 'tools/content/data.ts';
const unique = <T>(values: T[]) => [...new Set(values)];

export const databaseStep = (): Step => ({
  name: 'tables',
  inputs: ['content/tables', CODE],
  async run(output) {
    const database = (await importDefault<Record<string, unknown>>('content/tables/database.ts')) ?? {};
    for (const [name, table] of Object.entries(database)) output.refer(`content/tables/${name}.ts`, table);
    const { danglingNames, REFERENCES } = await import('../../content/tables/rules/references');
    for (const line of danglingNames(REFERENCES)) output.problem(line);
    const packed = Buffer.concat([strToU8('zip-json'), zlibSync(strToU8(JSON.stringify(database)), { level: 9 })]);
    output.add('cfg/db', { kind: 'bytes', file: output.file('cfg/db.bin', packed) });
  },
});

/** Pictures in these folders don't load with the package that names them, but when they are first shown. */
const LATE_ART = 'art/late-';

/** The story can do without these. They come with the main screen's package or the battle's, which then stays. */
const AFTER_STORY = ['font/font_more', 'art/items/item-coin'];

/** Code chooses these screens' pictures. One of each atlas brings the others, so that the screen appears complete. */
const CHOSEN_BY_CODE = {
  gemstone: ['art/items/gem-raw-white', 'art/drop-rows/drop-row-white'],
  mainRuneStone: ['art/skills/skill-quick-slash'],
  pet: ['art/skills/skill-quick-slash'],
  remains: ['art/skills/skill-quick-slash', 'art/lettering/relic_CORE_1'],
};

const isComponent = (file: string) => /^[A-Z]/.test(stem(file));

/** One picture of another package can do without the rest, unless that is a set from which the game picks. */
function needsPackage(target: string): boolean {
  const name = packageOf(target);
  return !name || isComponent(target) || !filesIn(`content/ui/${name}`, '.ts').some(isComponent);
}

function packageStep(folder: string): Step {
  const name = stem(folder);
  const path = `fgui/${name}`;
  const pictures = filesIn(folder, '.svg').map(file => `${path}/${stem(file)}`);
  return {
    name: `ui/${name}`,
    inputs: [...filesIn(folder, '.ts'), CODE],
    salt: pictures.join(),
    async run(output) {
      const components: Record<string, unknown> = {};
      const targets: string[] = [];
      for (const file of filesIn(folder, '.ts').filter(isComponent)) {
        await output.attempt(file, async () => {
          const component = await importDefault(file);
          if (!component) throw new Error('it has no default export');
          components[stem(file)] = component;
          targets.push(...output.refer(file, component));
          output.result.addresses.push(`ui://${name}/${stem(file)}`);
        });
      }
      const others = targets.filter(target => packageOf(target) !== name);
      const dependencies = unique(others.filter(needsPackage).flatMap(target => packageOf(target) ?? []));
      const early = others
        .map(target => (needsPackage(target) ? resourceBehind(target) : target.replace('ui:/', 'fgui')))
        .filter(target => !target.startsWith(LATE_ART) && !(name === 'channel' && AFTER_STORY.includes(target)));
      const extra =
        { load: ['font/font_boot'], mainPlayer: AFTER_STORY, game: AFTER_STORY, ...CHOSEN_BY_CODE }[name] ?? [];
      const needs = unique([...pictures, ...early, ...extra]).filter(need => need !== path);
      output.json(path, 'package', { name, components, dependencies }, needs);
    },
  };
}

export function packageSteps(): Step[] {
  return foldersIn('content/ui')
    .filter(folder => stem(folder) !== 'kit')
    .map(packageStep);
}

/** The prefabs of one source file travel in one JSON file. */
export const prefabStep = (): Step => ({
  name: 'prefabs',
  inputs: ['content/prefabs', ...filesIn('content/skeletons'), ...filesIn('content/effects'), CODE],
  async run(output) {
    for (const source of filesBelow('content/prefabs', '.ts')) {
      await output.attempt(source, async () => {
        const prefabs = await importDefault<Record<string, unknown>>(source);
        if (!prefabs) return;
        const file = output.document(`prefabs/${stem(source)}`, prefabs);
        for (const [path, prefab] of Object.entries(prefabs)) {
          const needs = unique(output.refer(source, prefab).map(resourceBehind)).filter(need => need !== path);
          output.add(path, { kind: path.startsWith('scene/') ? 'scene' : 'prefab', file, member: path, needs });
        }
      });
    }
  },
});

export const plainDataStep = (): Step => ({
  name: 'data',
  inputs: ['content/data', CODE],
  async run(output) {
    for (const source of filesBelow('content/data', '.ts')) {
      for (const [path, data] of Object.entries((await importDefault<Record<string, unknown>>(source)) ?? {})) {
        output.refer(source, data);
        output.json(path, 'json', data);
      }
    }
  },
});
