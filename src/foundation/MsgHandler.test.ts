/*
 * Pins down the delivery rules of the message bus: order, nesting, contained exceptions, repeated
 * keys and the end of a caller's subscriptions. Each test launches the foundation first, then lets
 * its handlers push into a local array, whose final content shows who ran and when.
 */
import { expect, test } from 'vitest';
import { MsgHandler } from './MsgHandler';
import { launchFoundation } from './testing/launchFoundation';

/**
 * A new object each time, because the bus tells callers apart by identity.
 */
const newCaller = () => ({ bCallerValid: true, isValid: true });

test('handlers run in order, nested sends run to their end, and an exception stays in its handler', () => {
  const { logged } = launchFoundation();
  const heard: string[] = [];
  MsgHandler.registerListeners(newCaller(), {
    SHOW_MSG_TIP: text => {
      heard.push(`first ${text}`);
      MsgHandler.sendMsg('GAME_OVER');
      throw new Error('broken');
    },
  });
  MsgHandler.registerListeners(newCaller(), {
    SHOW_MSG_TIP: text => heard.push(`second ${text}`),
    GAME_OVER: () => heard.push('nested'),
  });

  MsgHandler.sendMsg('SHOW_MSG_TIP', 'hello');

  expect(heard).toEqual(['first hello', 'nested', 'second hello']);
  expect(logged('MsgHandler.listener has error!')).toHaveLength(1);
});

test('the first handler of a repeated key stays, and runs on its caller', () => {
  const { logged } = launchFoundation();
  const caller = newCaller();
  const receivers: unknown[] = [];
  MsgHandler.registerListeners(caller, {
    // Method syntax, since an arrow function would ignore the `this` that the bus passes.
    GAME_OVER() {
      receivers.push(this);
    },
  });
  MsgHandler.registerListeners(caller, { GAME_OVER: () => receivers.push('second') });

  MsgHandler.sendMsg('GAME_OVER');

  expect(receivers).toEqual([caller]);
  expect(logged('msg重复注册！ msgName=GAME_OVER')).toHaveLength(1);
});

test.each(['bCallerValid', 'isValid'] as const)('any send drops for good a caller whose %s is false', flag => {
  launchFoundation();
  const caller = newCaller();
  const heard: string[] = [];
  MsgHandler.registerListeners(caller, { GAME_OVER: () => heard.push('old') });

  caller[flag] = false;
  // Nobody hears this key, yet a send drops invalid callers before it looks for handlers. Turning
  // the flag back on therefore revives nothing, and the later subscription does not count as
  // repeated.
  MsgHandler.sendMsg('GAME_BEGIN');
  caller[flag] = true;
  MsgHandler.sendMsg('GAME_OVER');
  MsgHandler.registerListeners(caller, { GAME_OVER: () => heard.push('new') });
  MsgHandler.sendMsg('GAME_OVER');

  expect(heard).toEqual(['new']);
});

test('a caller that an earlier handler removes hears no more of that message', () => {
  launchFoundation();
  const later = newCaller();
  const heard: string[] = [];
  // The send loops over a copy that still holds `later`; only its check of the live map skips him.
  MsgHandler.registerListeners(newCaller(), { GAME_OVER: () => MsgHandler.removeAllListeners(later) });
  MsgHandler.registerListeners(later, { GAME_OVER: () => heard.push('later') });

  MsgHandler.sendMsg('GAME_OVER');

  expect(heard).toEqual([]);
});
