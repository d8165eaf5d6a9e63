import { filesIn, foldersIn } from './files';
import type { Step } from './Output';

const MAP_TOOL = 'src/battle/actor/mapTool';

/** Grounds, map prefabs, and the stage map files that the game's own map tool makes of those. */
export const mapStep = (): Step => ({
  name: 'maps',
  inputs: [
    'content/maps',
    'content/prefabs/kit.ts',
    'content/tables/rules/road.ts',
    'content/tables/rules/realms.ts',
    ...foldersIn('content/art').filter(folder => folder.includes('/props-')),
    ...filesIn(MAP_TOOL, '.ts'),
    `${MAP_TOOL}/mesh`,
    'src/battle/actor/navigation',
    'tools/content/shipMaps.ts',
  ],
  async run(output) {
    const { shipMaps } = await import('./shipMaps');
    await shipMaps(output);
  },
});
