import { showAdCard } from './adCard';
import { basics } from './basics';
import { clipboard } from './clipboard';
import { type Feature, type Fields, Host, type Middleware } from './Host';
import { linkSharing } from './linkSharing';
import { pageLife } from './pageLife';
import { rewardedAds } from './rewardedAds';
import { screenRecording } from './screenRecording';
import { answerOf, connectService } from './service';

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
    signal: AbortSignal.timeout(REQUEST_MS),
  };
  let response = await fetch(url, request);
  // Somebody is changing the service's data, and it has done nothing yet.
  while (response.status === 503) {
    await new Promise(resolve => setTimeout(resolve, BUSY_MS));
    response = await fetch(url, request);
  }
  return answerOf(response);
}

const whiteListed: Feature = { start: host => host.tell('/c/checkDebugWhiteUserResult', { isWhiteUser: true }) };

/**
 * Makes a plain web page the game's host, with the service that stands beside the game. During development it lets
 * everybody into the debug menu.
 */
export async function installPageHost(middleware: Middleware, gameFolder: URL, isDevelopment: boolean): Promise<void> {
  const service = await connectService((path, data) => post(new URL(`api${path}`, gameFolder), data), Date.now);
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
