import { playBattle } from '../battle/playBattle';
import type { Measure } from './main';

const STAGES = [3, 5, 12, 20, 30, 66, 100, 200];

/** Whole battles with their screen's logic, but nothing drawn. The first round only warms the code up. */
export default async function measure(): Promise<Measure[]> {
  for (const stage of STAGES) await playBattle({ stage, seed: 1 });

  let seconds = 0;
  let wallMs = 0;
  for (const stage of STAGES) {
    const result = await playBattle({ stage, seed: 2 });
    seconds += result.seconds;
    wallMs += result.wallMs;
  }
  return [{ name: 'battle', figure: (1000 * seconds) / wallMs, unit: 'battle seconds a second' }];
}
