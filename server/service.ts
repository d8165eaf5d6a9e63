import type { Client } from '@libsql/client';
import { type Context, Hono } from 'hono';
import { bodyLimit } from 'hono/body-limit';
import { getCookie, setCookie } from 'hono/cookie';
import * as v from 'valibot';
import type { Session } from '@/host/service';
import { type Command, command } from './command';
import { Players } from './Players';
import { Refusal } from './Refusal';
import { rankCommands } from './ranks/rankCommands';
import type { Settings } from './settings';

const COOKIE = 'vesqora';
/** The longest that browsers allow. Each visit begins it anew. */
const COOKIE_SECONDS = 400 * 86_400;
const LARGEST_BODY = 1024 * 1024;

function playerCommands(players: Players, settings: Settings, now: () => number): Record<string, Command> {
  const giftCodes = new Map(Object.entries(settings.giftCodes));
  return {
    checkTimeChange: async () => ({ bChange: false, serverTime: now() }),
    getUserCloudStorage: async uid => ({ data: await players.readCloudSave(uid), bService: true }),
    setUserCloudStorage: command(v.object({ data: v.pipe(v.string(), v.nonEmpty()) }), async (uid, { data }) => {
      await players.writeCloudSave(uid, data);
      return {};
    }),
    useCdkey: command(v.object({ cdkStr: v.string() }), async (uid, { cdkStr }) => {
      const gift = giftCodes.get(cdkStr);
      if (!gift || !(await players.useGiftCode(uid, cdkStr))) throw new Refusal('Unknown or used code');
      return { data: Object.entries(gift).map(([goodsid, count]) => ({ goodsid, count })) };
    }),
  };
}

const failure = (context: Context, msg: string, status: 200 | 400 | 401 | 404 | 413 | 415 | 500) =>
  context.json({ code: 0, msg }, status);

/** What a page can't do alone: a clock, a user id, the cloud save, gift codes and the rankings. */
export function createService(database: Client, settings: Settings, now = Date.now): Hono {
  const players = new Players(database);
  const commands = new Map(
    Object.entries({ ...playerCommands(players, settings, now), ...rankCommands(database, now) }),
  );
  const service = new Hono();

  service.use(
    bodyLimit({ maxSize: LARGEST_BODY, onError: context => failure(context, 'The request is too large', 413) }),
  );
  // No form on another site can send this type.
  service.use(async (context, next) =>
    context.req.header('content-type') === 'application/json' ? next() : failure(context, 'Send JSON', 415),
  );

  service.post('/session', async context => {
    const knownToken = getCookie(context, COOKIE) ?? '';
    const knownUid = await players.find(knownToken);
    const { uid, token } = knownUid ? { uid: knownUid, token: knownToken } : await players.create();
    const secure = context.req.header('x-forwarded-proto') === 'https';
    setCookie(context, COOKIE, token, { httpOnly: true, sameSite: 'Strict', secure, maxAge: COOKIE_SECONDS });
    const session: Session = { uid, switches: settings.switches, isWhiteUser: settings.debugWhiteList.includes(uid) };
    return context.json(session);
  });

  service.post('/c/:name', async context => {
    const run = commands.get(context.req.param('name'));
    if (!run) return failure(context, 'No such command', 404);
    const uid = await players.find(getCookie(context, COOKIE));
    if (!uid) return failure(context, 'No session', 401);
    return context.json({ code: 1, ...(await run(uid, await context.req.json())) });
  });

  service.onError((error, context) => {
    if (error instanceof Refusal) return failure(context, error.message, 200);
    if (v.isValiError(error)) return failure(context, v.summarize(error.issues), 400);
    if (error instanceof SyntaxError) return failure(context, 'The request is not JSON', 400);
    console.error(error);
    return failure(context, 'The service failed', 500);
  });
  return service;
}
