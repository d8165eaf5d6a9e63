import { type Command, type Feature, type Fields, SUCCESS } from './Host';

/** What the service tells a player as he arrives. */
export interface Session {
  uid: string;
  switches: Fields;
  isWhiteUser: boolean;
}

/** Sends JSON to a path of the service and answers its JSON. Rejects when the service is away. */
export type Post = (path: string, data: Fields) => Promise<Fields>;

const FORWARDED = [
  '/c/getUserCloudStorage',
  '/c/setUserCloudStorage',
  '/c/useCdkey',
  '/c/getRankInfo',
  '/c/getUserInfoByIdInRank',
  '/c/getUserInfoListByRankId',
  '/c/reportUserInfoInRank',
  '/c/modifyScoreByArray',
  '/c/updateRankUserData',
];

/** The service's share of the host: the clock, the user id, the cloud save, gift codes and rankings. Nothing while it is away. */
export async function connectService(post: Post, now: () => number): Promise<Feature> {
  const session = await post('/session', {}).catch((): Fields => ({}));
  const { uid, isWhiteUser } = session;
  if (typeof uid !== 'string') return {};

  // One request at a time, so that a read sees the writes that were sent before it.
  let previous: Promise<unknown> = Promise.resolve();
  const forward = (path: string) => (data: Fields) => {
    const answer = previous.then(() => post(path, data));
    previous = answer.catch(() => {});
    return answer;
  };
  const askClock: Command = data =>
    post('/c/checkTimeChange', data)
      .catch((): Fields => ({}))
      .then(answer => (answer.code === SUCCESS ? answer : { code: SUCCESS, bChange: false, serverTime: now() }));

  return {
    baseInfo: { isSupportUserCloudStorage: true },
    channelInfo: { uuid: uid, channelUserId: uid, isUseSdkRank: true },
    switches: Object.assign({ b_close_rank: 'false', b_show_cdk: 'true' }, session.switches),
    commands: {
      ...Object.fromEntries(FORWARDED.map(path => [path, forward(path)])),
      '/c/checkTimeChange': askClock,
      '/c/userLogin': () => ({ code: SUCCESS }),
      '/c/getChannelUserId': () => ({ code: SUCCESS, userId: uid }),
    },
    start: host => host.tell('/c/checkDebugWhiteUserResult', { isWhiteUser }),
  };
}
