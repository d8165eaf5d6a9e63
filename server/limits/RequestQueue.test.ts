import { IncomingMessage } from 'node:http';
import { Socket } from 'node:net';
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
    request.emit('data', Buffer.alloc(bytes));
    return request;
  };
  const neighbour = begin('neighbour', 5000);
  const strangers = Array.from({ length: 1200 }, (_, index) => begin(playerOf(index), brought));
  expect(strangers.filter(({ destroyed }) => !destroyed).length).toBeLessThan(1010);
  expect(neighbour.destroyed).toBe(false);
});
