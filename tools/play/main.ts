// npm run play -- --seed 1 --minutes 120 [--player newcomer] [--monkey] [--days 3] [--restlessness 5] [--diary]
import { parseArgs } from 'node:util';
import * as v from 'valibot';
import { checked, number } from '../commandLine';
import { buildContent } from '../content/build';
import { Session } from './Session';

/**
 * All numbers arrive as strings. The minutes are those of one day, hence the limit of 1440.
 */
const optionsSchema = v.object({
  seed: v.pipe(number, v.integer()),
  minutes: v.pipe(number, v.gtValue(0), v.maxValue(24 * 60)),
  days: v.pipe(number, v.integer(), v.minValue(1)),
  restlessness: v.pipe(number, v.minValue(0)),
  player: v.picklist(['steady', 'newcomer', 'maximizer']),
  monkey: v.boolean(),
  diary: v.boolean(),
});

/**
 * The defaults of string options must be strings too. An unknown option makes parseArgs throw.
 */
const { values } = parseArgs({
  options: {
    seed: { type: 'string', default: '1' },
    minutes: { type: 'string', default: '120' },
    days: { type: 'string', default: '1' },
    restlessness: { type: 'string', default: '1' },
    player: { type: 'string', default: 'steady' },
    monkey: { type: 'boolean', default: false },
    diary: { type: 'boolean', default: false },
  },
});

const options = checked(optionsSchema, values);

// Awaited before the session starts, so that it plays on the content just built. Problems are
// printed but neither stop the run nor change the exit code.
for (const problem of await buildContent()) console.error(problem);
const { seed, minutes, days } = options;
const start = performance.now();
/**
 * The diary goes to stderr, which leaves stdout to the JSON line.
 */
const session = await Session.play({ ...options, print: options.diary ? console.error : undefined });
const { diary, errors, deadEnd } = session;

// Repeats are printed once, whereas the JSON below counts them all.
for (const error of new Set(errors)) console.error(`Error: ${error}`);
if (deadEnd) console.error(`Stuck on ${deadEnd}`);
console.log(
  JSON.stringify({
    seed,
    minutes: minutes * days,
    ...diary.standing,
    panels: [...diary.panels].sort(),
    errors: errors.length,
    stuck: deadEnd !== undefined,
    wallMs: Math.round(performance.now() - start),
  }),
);
// Setting the code instead of exiting lets pending output be written.
process.exitCode = errors.length > 0 || deadEnd ? 1 : 0;
