import { gunzipSync } from 'node:zlib';
import type { HttpBindings } from '@hono/node-server';
import { type Context, Hono } from 'hono';
import { getCookie, setCookie } from 'hono/cookie';
import type { CookieOptions } from 'hono/utils/cookie';
import type { Session } from '@/contract/session';
import { type Body, type Bytes, SMALL_BODY } from './command';
import { inPieces } from './inPieces';
import { DiskShares } from './limits/DiskShares';
import { addressList, isListed, type Origin, originOf } from './limits/origin';
import { RequestQueue } from './limits/RequestQueue';
import { UnreadAnswers } from './limits/UnreadAnswers';
import { Players } from './Players';
import { playerCommands } from './playerCommands';
import { Refusal, refuseUnless } from './Refusal';
import { rankCommands } from './ranks/rankCommands';
import type { Setup } from './Setup';

const COOKIE = 'vesqora';
/** The longest that browsers allow. Each visit begins it anew. */
const COOKIE_SECONDS = 400 * 86_400;
/** In bytes, as a body comes over the network. */
const MOST_SENT = 500_000;

type Claims = ReturnType<DiskShares['claimsOf']>;
type Answer = (context: Context, origin: Origin, claims: Claims, body: Body) => Promise<object | Bytes>;

/** What a page can't do alone: a clock, a user id, the cloud save, gift codes and the rankings. */
export function createService(setup: Setup): Hono {
  const { database, settings, now } = setup;
  const players = new Players(database, now);
  const proxies = addressList(settings.proxies);
  const shares = new DiskShares(now);
  const queue = new RequestQueue<object | Bytes>();
  const unread = new UnreadAnswers();
  const service = new Hono();
  let hasToldOfProxy = false;

  /** All who come through an unnamed proxy count as one, and nobody but the operator can tell that it is one. */
  function tellOfProxy(peer: string): void {
    if (hasToldOfProxy || isListed(peer, proxies)) return;
    hasToldOfProxy = true;
    console.warn(`${peer} forwards requests. If that is your proxy, name it in "proxies": its players count as one.`);
  }

  function route(path: string, largestBody: number, answer: Answer): void {
    service.post(path, async context => {
      // No form on another site can send this type, and its scripts would have to ask first.
      refuseUnless(context.req.header('content-type') === 'application/json', 'Send JSON', 415);
      const { incoming, outgoing }: Partial<HttpBindings> = context.env ?? {};
      const peer = incoming?.socket.remoteAddress ?? '';
      if (context.req.header('x-forwarded-for')) tellOfProxy(peer);
      const origin = originOf(peer, name => context.req.header(name), proxies);
      const player = getCookie(context, COOKIE) ?? origin.address;
      const length = bodyLength(context, largestBody);
      const read = () => readBody(context);
      // Packed bodies wait as they came, since they may swell a hundredfold.
      const serve = async (body: Bytes) => {
        const claims = shares.claimsOf(origin.address);
        try {
          return await answer(context, origin, claims, unpack(body, context, largestBody));
        } catch (error) {
          claims.giveBack();
          throw error;
        }
      };
      // A game in the same process has no connection, and nobody to wait for.
      const sender = { ...origin, player, path };
      const result = await (incoming ? queue.take(sender, incoming, length, read, serve) : read().then(serve));
      const body = result instanceof Buffer ? result : JSON.stringify(result);
      if (outgoing) unread.add(origin.address, player, body.length, outgoing);
      if (typeof body === 'string') return context.body(body, 200, { 'content-type': 'application/json' });
      // WebKit wouldn't unpack an `application/gzip` that a proxy has packed once more.
      const headers = { 'content-type': 'application/octet-stream', 'content-length': `${body.length}` };
      return context.body(inPieces(body), 200, headers);
    });
  }

  route('/session', SMALL_BODY, async (context, { isSecure }, { claimPlayer }): Promise<Session> => {
    let player = await players.welcomeBack(getCookie(context, COOKIE));
    if (!player) {
      claimPlayer();
      player = await players.create();
    }
    const { uid, token } = player;
    // In a frame on another site only a partitioned cookie comes back, and browsers take that over HTTPS alone.
    const reach: CookieOptions = isSecure
      ? { sameSite: 'None', secure: true, partitioned: true }
      : { sameSite: 'Strict' };
    setCookie(context, COOKIE, token, { httpOnly: true, maxAge: COOKIE_SECONDS, ...reach });
    return { uid, switches: settings.switches, isWhiteUser: settings.debugWhiteList.includes(uid) };
  });

  for (const [name, { largestBody, run }] of Object.entries({ ...playerCommands(setup), ...rankCommands(setup) })) {
    route(`/c/${name}`, largestBody, async (context, _origin, { claimRoom }, body) => {
      const uid = await players.find(getCookie(context, COOKIE));
      refuseUnless(uid, 'No session', 401);
      const result = await run({ uid, claimRoom }, body);
      return result instanceof Buffer ? result : { code: 1, ...result };
    });
  }

  service.all('*', () => {
    throw new Refusal('No such command', 404);
  });
  service.onError((error, context) => {
    if (error instanceof Refusal) return context.json({ code: 0, msg: error.message }, error.status);
    console.error(error);
    return context.json({ code: 0, msg: 'The service failed' }, 500);
  });
  return service;
}

/** Over the network every body has told its length: `serveGame` lets no other in. */
function bodyLength(context: Context, largestBody: number): number {
  const length = Number(context.req.header('content-length') ?? 0);
  refuseUnless(length <= Math.min(largestBody, MOST_SENT), 'The request is too large', 413);
  return length;
}

async function readBody(context: Context): Promise<Bytes> {
  const body = await context.req.arrayBuffer().catch(() => undefined);
  // A sender who hangs up is no failure of the service, and must not fill its log.
  refuseUnless(body !== undefined, 'The request broke off', 400);
  return Buffer.from(body);
}

function unpack(body: Bytes, context: Context, largestBody: number): Body {
  if (context.req.header('content-encoding') !== 'gzip') return { text: body.toString() };
  try {
    return { text: gunzipSync(body, { maxOutputLength: largestBody }).toString(), packed: body };
  } catch {
    throw new Refusal('Damaged, or too large when unpacked', 400);
  }
}
