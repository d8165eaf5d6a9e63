/**
 * The milliseconds that `work` keeps the main thread busy, at most. The wall clock also counts the time that other
 * programs get, and the process's clock that of the collector's and the compiler's threads, so the lesser is taken.
 */
export function cpuTime(work: () => unknown): number {
  const usage = process.cpuUsage();
  const began = performance.now();
  work();
  const passed = performance.now() - began;
  const { user, system } = process.cpuUsage(usage);
  return Math.min(passed, (user + system) / 1000);
}

export const median = (values: number[]) => values.toSorted((first, second) => first - second)[values.length >> 1];
