// The process that `buildContent` starts. Its arguments name the steps to look at again, or none for all.
import { buildContent } from './build';

const started = performance.now();
let stepsRun = 0;
const problems = await buildContent(process.argv.slice(2), name => {
  stepsRun += 1;
  if (process.stdout.isTTY) process.stdout.write(`\r\x1b[KContent: ${name}`);
});

if (process.stdout.isTTY) process.stdout.write('\r\x1b[K');
for (const problem of problems) console.error(problem);
const seconds = ((performance.now() - started) / 1000).toFixed(1);
console.log(`Content: ${stepsRun} steps run in ${seconds} s, ${problems.length} problems`);
process.exit(problems.length > 0 ? 1 : 0);
