import { showAdCard } from './adCard';
import { basics } from './basics';
import { clipboard } from './clipboard';
import { type Feature, Host, type Middleware } from './Host';
import { linkSharing } from './linkSharing';
import { pageLife } from './pageLife';
import { rewardedAds } from './rewardedAds';
import { screenRecording } from './screenRecording';
import { connectService, type Post } from './service';

/** Long enough for a slow phone that is busy starting: a session that comes too late costs the whole visit its rankings. */
const REQUEST_MS = 6000;

const post: Post = async (path, data) => {
  const response = await fetch(`api${path}`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(data),
    signal: AbortSignal.timeout(REQUEST_MS),
  });
  // Whatever stands between page and service may answer in its place, and a command must never go unanswered.
  return { ...(await response.json()) };
};

const whiteListed: Feature = { start: host => host.tell('/c/checkDebugWhiteUserResult', { isWhiteUser: true }) };

/** Makes a plain web page the game's host. During development it lets everybody into the debug menu. */
export async function installPageHost(middleware: Middleware, isDevelopment: boolean): Promise<void> {
  const service = await connectService(post, Date.now);
  const features = [
    basics(Date.now),
    pageLife(),
    clipboard(),
    linkSharing(),
    screenRecording(),
    rewardedAds(showAdCard),
    service,
  ];
  new Host(middleware, isDevelopment ? [...features, whiteListed] : features).install();
}
