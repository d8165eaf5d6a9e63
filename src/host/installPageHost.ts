import { SAVE_TRANSFER_MS } from '@/contract/limits';
import { showAdCard } from './adCard';
import { basics } from './basics';
import { clipboard } from './clipboard';
import { type Feature, type Fields, Host, type Middleware } from './Host';
import { linkSharing } from './linkSharing';
import { pageLife } from './pageLife';
import { rewardedAds } from './rewardedAds';
import { screenRecording } from './screenRecording';
import { answerOf, connectService, type Post } from './service';

/** Long enough for a slow phone that is busy starting: a session that comes too late costs the whole visit its rankings. */
const REQUEST_MS = 6000;

const BUSY_MS = 700;

/** What fits into a packet is sent as it is. */
const PACKET_CHARACTERS = 1400;

/** Phones send slowly, and a save shrinks to a tenth. A blob has a length, which the service asks for. */
function pack(text: string): Promise<Blob> {
  return new Response(new Blob([text]).stream().pipeThrough(new CompressionStream('gzip'))).blob();
}

async function post(url: URL, data: object): Promise<Fields> {
  const text = JSON.stringify(data);
  const isLong = text.length > PACKET_CHARACTERS;
  const request: RequestInit = {
    method: 'POST',
    headers: { 'content-type': 'application/json', ...(isLong && { 'content-encoding': 'gzip' }) },
    body: isLong ? await pack(text) : text,
    signal: AbortSignal.timeout(url.pathname.endsWith('CloudStorage') ? SAVE_TRANSFER_MS : REQUEST_MS),
  };
  const ask = () => fetch(url, request);
  // Without them, whoever has lost his record begins a new game, only to lose that to his cloud save at the next visit.
  const mayRepeat = /\/(session|getUserCloudStorage)$/.test(url.pathname);
  let response = await (mayRepeat ? ask().catch(ask) : ask());
  // Somebody is changing the service's data, and it has done nothing yet.
  while (response.status === 503) {
    await new Promise(resolve => setTimeout(resolve, BUSY_MS));
    response = await ask();
  }
  return answerOf(response);
}

/**
 * Tabs that open together on a first visit would be two players, of whom the browser remembers one. Only safe origins
 * have locks, and a frame may be denied them.
 */
async function oneTabAtATime<Result>(work: () => Promise<Result>): Promise<Result> {
  if (!('locks' in navigator)) return work();
  // A tab that is stuck must not hold up the next.
  return navigator.locks.request('vesqora', { signal: AbortSignal.timeout(REQUEST_MS) }, work).catch(work);
}

const whiteListed: Feature = { start: host => host.tell('/c/checkDebugWhiteUserResult', { isWhiteUser: true }) };

/**
 * Makes a plain web page the game's host, with the service that stands beside the game. During development it lets
 * everybody into the debug menu.
 */
export async function installPageHost(middleware: Middleware, gameFolder: URL, isDevelopment: boolean): Promise<void> {
  const toService: Post = (path, data) => post(new URL(`api${path}`, gameFolder), data);
  const service = await oneTabAtATime(() => connectService(toService, Date.now));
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
