import { mgrRole } from '@/systems/mgrRole';
import { growToMaximum } from '../../tests/systems/growHero';
import { startManagers } from '../../tests/systems/startManagers';
import { cpuTime } from './cpuTime';
import type { Measure } from './main';

const RUNS = 5000;

function millisecondsOf(work: () => unknown): number {
  const repeat = () => {
    for (let run = 0; run < RUNS; run++) work();
  };
  repeat();
  return cpuTime(repeat) / RUNS;
}

/** Fight power with every system at its maximum. Screens ask for it in every cell of a full bag. */
export default async (): Promise<Measure[]> => {
  startManagers();
  growToMaximum();
  const figure = millisecondsOf(() => mgrRole.calcFightPower(mgrRole.getBatchData()));
  return [{ name: 'power', figure, unit: 'ms' }];
};
