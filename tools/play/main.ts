// npm run play -- --seed 1 --minutes 120 [--monkey] [--days 3] [--restlessness 5] [--diary]
import { parseArgs } from 'node:util';
import * as v from 'valibot';
import { buildContent } from '../content/build';
import { Session } from './Session';

const number = v.pipe(v.string(), v.transform(Number), v.finite());

const optionsSchema = v.object({
  seed: v.pipe(number, v.integer()),
  minutes: v.pipe(number, v.gtValue(0), v.maxValue(24 * 60)),
  days: v.pipe(number, v.integer(), v.minValue(1)),
  restlessness: v.pipe(number, v.minValue(0)),
  monkey: v.boolean(),
  diary: v.boolean(),
});

const { values } = parseArgs({
  options: {
    seed: { type: 'string', default: '1' },
    minutes: { type: 'string', default: '120' },
    days: { type: 'string', default: '1' },
    restlessness: { type: 'string', default: '1' },
    monkey: { type: 'boolean', default: false },
    diary: { type: 'boolean', default: false },
  },
});

const options = v.safeParse(optionsSchema, values);
if (!options.success) {
  for (const issue of options.issues) console.error(`--${v.getDotPath(issue)}: ${issue.message}`);
  process.exit(1);
}

await buildContent();
const { seed, minutes, days } = options.output;
const start = performance.now();
const session = await Session.play({ ...options.output, print: options.output.diary ? console.error : undefined });
const { diary, errors, deadEnd } = session;

for (const error of new Set(errors)) console.error(`Error: ${error}`);
if (deadEnd) console.error(`Stuck on ${deadEnd}`);
console.log(
  JSON.stringify({
    seed,
    minutes: minutes * days,
    ...(await session.standing()),
    battles: diary.battles.length,
    deaths: diary.battles.filter(({ isWon }) => !isWon).length,
    panels: [...diary.panels].sort(),
    errors: errors.length,
    stuck: deadEnd !== undefined,
    wallMs: Math.round(performance.now() - start),
  }),
);
process.exitCode = errors.length > 0 || deadEnd ? 1 : 0;
