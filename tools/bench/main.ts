// npm run bench [-- engine battle …]
import { spawnSync } from 'node:child_process';
import { filesIn, importDefault } from '../content/files';

export interface Measure {
  name: string;
  figure: number;
  unit: string;
}

const ENDING = '.bench.ts';
const wanted = process.argv.slice(2);

if (wanted.length === 1) {
  const measure = await importDefault<() => Promise<Measure[]>>(`tools/bench/${wanted[0]}${ENDING}`);
  for (const { name, figure, unit } of (await measure?.()) ?? []) {
    console.log(`${name}: ${figure < 100 ? Number(figure.toPrecision(3)) : Math.round(figure)} ${unit}`);
  }
  process.exit(0);
}

// Each benchmark gets a process of its own, so that none inherits another's heap or compiled code.
const all = filesIn('tools/bench', ENDING).map(file => file.slice('tools/bench/'.length, -ENDING.length));
for (const name of wanted.length > 0 ? wanted : all) {
  const { status } = spawnSync(process.execPath, [...process.execArgv, process.argv[1], name], { stdio: 'inherit' });
  if (status !== 0) process.exitCode = 1;
}
