import { world } from '@/engine/world';
import { fillPlaceholders } from './helpers/format';

type Level = 'log' | 'info' | 'warn' | 'error';

function writerFor(level: Level) {
  return (message: unknown, ...values: unknown[]): void => {
    if (typeof message !== 'string' || values.length === 0) {
      world.log[level](message, ...values);
      return;
    }
    const { text, taken } = fillPlaceholders(message, values);
    world.log[level](text, ...values.slice(taken));
  };
}

/** The game's log. A message may hold printf placeholders; values that none takes follow it. */
export const log = {
  log: writerFor('log'),
  info: writerFor('info'),
  warn: writerFor('warn'),
  error: writerFor('error'),
};
