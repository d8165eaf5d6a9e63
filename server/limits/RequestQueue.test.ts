/*
 * Floods a queue with requests that all share one address, and checks that a neighbour there keeps
 * his place. The requests sit on unconnected sockets, and their bytes and completeness are set by
 * hand. Work that never settles keeps whatever was let in inside the queue, so the limits are met
 * at known counts.
 */
import { IncomingMessage } from 'node:http';
import { Socket } from 'node:net';
import { setImmediate } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { RequestQueue } from './RequestQueue';

test.each([
  ['one player', 6000, () => 'stranger'],
  ['as many players', 0, (index: number) => `stranger ${index}`],
])("of too many half-sent uploads by %s the excess gives way, and no neighbour's", (_case, brought, playerOf) => {
  const queue = new RequestQueue<object>();
  const begin = (player: string, bytes: number) => {
    const request = new IncomingMessage(new Socket());
    const sender = { address: 'school', player, path: '/c/setUserCloudStorage' };
    queue.take(
      sender,
      request,
      12_000,
      () => new Promise(() => {}),
      async () => ({}),
    );
    // The queue listens for data before its first wait, so these bytes count at once. With 5000 of
    // them the neighbour passes for five seconds younger than an equal who has brought none.
    request.emit('data', Buffer.alloc(bytes));
    return request;
  };
  const neighbour = begin('neighbour', 5000);
  const strangers = Array.from({ length: 1200 }, (_, index) => begin(playerOf(index), brought));
  expect(strangers.filter(({ destroyed }) => !destroyed).length).toBeLessThan(1010);
  expect(neighbour.destroyed).toBe(false);
});

// Of 300 small saves 100 are held, and of the largest 19, since 20 times 500,000 exceeds the
// player's 9,800,000. The rest sit out a delay of two seconds, so none counts as refused yet.
// Half-sent ones are all let in; once they complete together, 100 stay and 200 fail at once.
test.each([
  ['many saves', 300, 1000, true, 0],
  ['a few of the largest saves', 30, 500_000, true, 0],
  ['many saves that were half-sent until now', 300, 1000, false, 200],
])('a player who has sent %s leaves his neighbours room', async (_case, count, bytes, isWhole, refusedAtOnce) => {
  const queue = new RequestQueue<object>();
  const greedy = { address: 'school', player: 'greedy', path: '/c/setUserCloudStorage' };
  const requests = Array.from({ length: count }, () => new IncomingMessage(new Socket()));
  const succeed = async () => ({ code: 1 });
  let complete = () => {};
  const completion = new Promise<void>(resolve => {
    complete = resolve;
  });
  let refused = 0;
  const noteRefusal = () => {
    refused += 1;
  };
  for (const request of requests) {
    request.complete = isWhole;
    const read = isWhole ? succeed : () => completion;
    queue.take<unknown>(greedy, request, bytes, read, () => new Promise(() => {})).catch(noteRefusal);
    await setImmediate();
  }
  for (const request of requests) request.complete = true;
  complete();
  await setImmediate();
  // Whoever is refused at once asks again at once.
  expect(refused).toBe(refusedAtOnce);
  const save = new IncomingMessage(new Socket());
  const answer = await queue.take({ ...greedy, player: 'neighbour' }, save, 12_000, succeed, succeed);
  expect(answer).toEqual({ code: 1 });
});
