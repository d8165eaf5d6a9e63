/*
 * Checks in which order the service feature posts its forwarded commands. After the session, the
 * fake post leaves each request hanging until the loop fails it, and what hangs together is noted
 * as one wave.
 */
import { expect, test } from 'vitest';
import type { Fields } from './Host';
import { connectService, type Post } from './service';

/**
 * Resolves after the pending promise callbacks have run, so whatever was free to go out has been
 * posted by then.
 */
const flush = () => new Promise(resolve => setImmediate(resolve));

test('a read waits for the writes before it, even failed ones, and is repeated, and commits travel side by side', async () => {
  const underWay = new Map<unknown, () => void>();
  const post: Post = async (path, { name }) =>
    path === '/session'
      ? { uid: 'me' }
      : new Promise<Fields>((_resolve, reject) => underWay.set(name, () => reject(new Error('away'))));
  const { commands = {} } = await connectService(post, () => 0);

  const requests = [
    ['reportUserInfoInRank', 'guard 1'],
    ['reportUserInfoInRank', 'guard 2'],
    ['getRankInfo', 'size'],
    ['getUserInfoListByRankId', 'list'],
    ['setUserCloudStorage', 'older save'],
    ['setUserCloudStorage', 'newer save'],
  ];
  const answers = Promise.allSettled(requests.map(([command, name]) => commands[`/c/${command}`]({ name })));
  const waves = [];
  for (await flush(); underWay.size > 0; await flush()) {
    waves.push([...underWay.keys()]);
    // Rejecting only queues the reactions, so a repeated read registers after the clear and shows
    // up in the next wave.
    for (const fail of underWay.values()) fail();
    underWay.clear();
  }
  await answers;
  expect(waves).toEqual([['guard 1', 'guard 2'], ['size', 'list'], ['size', 'list'], ['older save'], ['newer save']]);
});
