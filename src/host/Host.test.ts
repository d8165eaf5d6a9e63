/*
 * Sends a batch of commands through a stub middleware, to check that the host answers in order and
 * which commands it leaves out.
 */
import { expect, test, vi } from 'vitest';
import { type Fields, Host, type Middleware, SUCCESS } from './Host';

test('answers come in the order of their commands, whether slow, failed, silent or unknown, and wait for no player', async () => {
  const answered: string[] = [];
  const middleware: Middleware = {
    initTavosdk() {},
    // The stub takes no command itself, so the answers below depend on what `install` makes of it.
    request: () => false,
    onResponse: text => answered.push(JSON.parse(text).cmd),
  };
  let finishSlow = (_result: Fields) => {};
  const commands = {
    '/c/openShare': () => new Promise<Fields>(() => {}),
    '/c/slow': () =>
      new Promise<Fields>(resolve => {
        finishSlow = resolve;
      }),
    '/c/broken': () => Promise.reject(new Error('away')),
    '/c/silent': () => undefined,
    '/c/quick': () => ({ code: SUCCESS }),
  };
  new Host(middleware, [{ commands }]).install();

  for (const cmd of [...Object.keys(commands), '/c/unknown']) middleware.request(JSON.stringify({ cmd }));
  // The quick and the broken command have had time to end, yet their answers are held back behind
  // the slow one.
  await new Promise(resolve => setImmediate(resolve));
  expect(answered).toEqual([]);

  finishSlow({ code: SUCCESS });
  // The share never ends and the silent command returns nothing. Neither is answered, and neither
  // blocks those after it.
  await vi.waitFor(() =>
    expect(answered).toEqual(['/c/slowResult', '/c/brokenResult', '/c/quickResult', '/c/unknownResult']),
  );
});
