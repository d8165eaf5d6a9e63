// npm run battle -- --stage 1 --seed 7 [--speed 2] [--auto] [--mode main|realm|arena|side]
import { parseArgs } from 'node:util';
import * as v from 'valibot';
import { STAGES } from '../../content/tables/rules/road';
import { checked, number } from '../commandLine';
import { buildContent } from '../content/build';
import { playBattle } from './playBattle';
import { playMelee } from './playMelee';

/**
 * The command line brings strings, so `number` comes first in each pipe and the ranges are checked
 * after it.
 */
const optionsSchema = v.object({
  stage: v.pipe(number, v.integer(), v.minValue(1), v.maxValue(STAGES.length)),
  seed: v.pipe(number, v.integer()),
  speed: v.pipe(number, v.minValue(0.1), v.maxValue(10)),
  auto: v.boolean(),
  mode: v.picklist(['main', 'realm', 'arena', 'side']),
});

/**
 * Defaults are strings, as `parseArgs` demands, and go through the same checks as typed values.
 */
const { values } = parseArgs({
  options: {
    stage: { type: 'string', default: '1' },
    seed: { type: 'string', default: '1' },
    speed: { type: 'string', default: '1' },
    auto: { type: 'boolean', default: false },
    mode: { type: 'string', default: 'main' },
  },
});

const options = checked(optionsSchema, values);

// Problems go to stderr and don't stop the run, which leaves stdout to the one line of JSON.
for (const problem of await buildContent()) console.error(problem);
const { mode, ...settings } = options;
// `playMelee` gets no mode, as it knows just the one game.
console.log(JSON.stringify(await (mode === 'side' ? playMelee(settings) : playBattle({ ...settings, mode }))));
