import { inOrder } from '@/contract/inOrder';
import type { Session } from '@/contract/session';
import { tellDeviceTime } from './basics';
import { type Command, FAILURE, type Feature, type Fields, SUCCESS } from './Host';

/** Sends JSON to a path of the service and answers its JSON. Rejects when the service is away. */
export type Post = (path: string, data: Fields) => Promise<Fields>;

/** The service hands out a save as it was sent. One that comes damaged is a failure, and may come whole at the next try. */
async function openSave(packed: Blob): Promise<Fields> {
  const unpacked = new Response(packed.stream().pipeThrough(new DecompressionStream('gzip')));
  const { data } = await unpacked.json();
  return { code: SUCCESS, data, bService: true };
}

/** Only what the service itself has judged is an answer. A failure, as on a full disk, may be over at the next try. */
export async function answerOf(response: Response): Promise<Fields> {
  if (!response.ok) throw new Error(`The service answered with ${response.status}`);
  const type = response.headers.get('content-type');
  if (type?.startsWith('application/octet-stream')) return openSave(await response.blob());
  // Whatever stands between page and service may answer in its place, and a command must never go unanswered.
  return { ...(await response.json()) };
}

const FORWARDED = [
  '/c/getUserCloudStorage',
  '/c/setUserCloudStorage',
  '/c/getRankInfo',
  '/c/getUserInfoByIdInRank',
  '/c/getUserInfoListByRankId',
  '/c/reportUserInfoInRank',
  '/c/modifyScoreByArray',
  '/c/updateRankUserData',
];

/** The service's share of the host: the clock, the user id, the cloud save, gift codes and rankings. Nothing while it is away, or refuses him. */
export async function connectService(post: Post, now: () => number): Promise<Feature> {
  const session: { [Field in keyof Session]?: unknown } = await post('/session', {}).catch(() => ({}));
  const { uid, isWhiteUser } = session;
  if (typeof uid !== 'string') return {};

  const postInOrder = inOrder<Fields, Fields>((path, data) => {
    const answer = post(path, data);
    // A prize or a duel may hang on it, and to ask again changes nothing.
    return /^\/c\/get.*Rank/.test(path) ? answer.catch(() => post(path, data)) : answer;
  });
  const forward = (path: string) => (data: Fields) => postInOrder(path, data);
  const askClock: Command = data =>
    post('/c/checkTimeChange', data)
      .catch((): Fields => ({}))
      .then(answer => (answer.code === SUCCESS ? answer : tellDeviceTime(now)));

  return {
    baseInfo: { isSupportUserCloudStorage: true },
    channelInfo: { uuid: uid, channelUserId: uid, isUseSdkRank: true },
    switches: Object.assign({ b_close_rank: 'false', b_show_cdk: 'true' }, session.switches),
    commands: {
      ...Object.fromEntries(FORWARDED.map(path => [path, forward(path)])),
      // The code may be good, and even be used by now.
      '/c/useCdkey': data => postInOrder('/c/useCdkey', data).catch(() => ({ code: FAILURE, bLost: true })),
      '/c/checkTimeChange': askClock,
      '/c/userLogin': () => ({ code: SUCCESS }),
      '/c/getChannelUserId': () => ({ code: SUCCESS, userId: uid }),
    },
    start: host => host.tell('/c/checkDebugWhiteUserResult', { isWhiteUser }),
  };
}
