// Holds the rules of the house that no type and no ready-made lint rule can.
import { filesBelow, readText } from '../content/files';
import { findMisplacedFiles, findWrongImports } from './floors';
import { findWaysOutside } from './outside';

const read = (...folders: string[]) =>
  new Map(folders.flatMap(folder => filesBelow(folder, '.ts')).map(file => [file, readText(file)]));

const house = read('src', 'server');
const waysOutside = await Promise.all(Array.from(read('src', 'content'), source => findWaysOutside(...source)));
const faults = [...findWrongImports(house), ...findMisplacedFiles(house), ...waysOutside.flat()];

for (const fault of faults) console.error(fault);
console.log(`House rules: ${house.size} files, ${faults.length} faults`);
process.exitCode = faults.length > 0 ? 1 : 0;
