import { foldersIn } from './files';
import type { Step } from './Output';

/** Grounds, map prefabs, and the stage map files that the game's own map tool makes of those. */
export const mapStep = (): Step => ({
  name: 'maps',
  inputs: [
    'content/maps',
    ...foldersIn('content/art').filter(folder => folder.includes('/props-')),
    'tools/content/maps.ts',
  ],
  async run(output) {
    const { shipMaps } = await import('./shipMaps');
    await shipMaps(output);
  },
});
