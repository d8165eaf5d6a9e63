import { mgrRole } from '@/systems/mgrRole';
import { growToMaximum } from '../../tests/systems/growHero';
import { startManagers } from '../../tests/systems/startManagers';
import type { Measure } from './main';

const RUNS = 5000;

function millisecondsOf(work: () => unknown): number {
  for (let run = 0; run < RUNS; run++) work();
  const start = performance.now();
  for (let run = 0; run < RUNS; run++) work();
  return (performance.now() - start) / RUNS;
}

/** Screens ask for the fight power in every cell of a full bag, so one call should stay under 0.2 ms. */
export default async (): Promise<Measure[]> => {
  startManagers();
  growToMaximum();
  const figure = millisecondsOf(() => mgrRole.calcFightPower(mgrRole.getBatchData()));
  return [{ name: 'fight power with every system at its maximum', figure, unit: 'ms' }];
};
