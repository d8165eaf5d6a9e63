/*
 * Puts a real server in front of a temporary folder, on a free local port, and tests it from
 * outside: with `fetch` where an ordinary client will do, and with raw sockets where a request has
 * to be slow, cut short or malformed. Nearly all tests share one server and one folder, so they
 * depend on running one after another, and each has to leave no open uploads behind. The proxy
 * test starts a second server, because it needs its own list of proxies.
 */
import { mkdirSync, mkdtempSync, rmSync, utimesSync, writeFileSync } from 'node:fs';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout } from 'node:timers/promises';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { answerOf } from '@/host/service';
import { localService } from '../tools/headless/localService';
import { type RunningServer, serveGame } from './serveGame';

const folder = mkdtempSync(join(tmpdir(), 'vesqora-served-'));
let server: RunningServer;

beforeAll(async () => {
  server = await serveGame({ folder, service: await localService(), hostname: '127.0.0.1', port: 0 });
});

afterAll(async () => {
  // The server goes first, so that it isn't still reading the folder while this is deleted.
  await server.close();
  rmSync(folder, { recursive: true, force: true });
});

/** Sends raw text, and answers all that came back before the connection ended. */
function exchange(text: string, hangsUp = false): Promise<string> {
  return new Promise(resolve => {
    let answer = '';
    // `end` closes this side right after the text, as a caller who leaves does. `write` keeps it
    // open, so then the promise waits until the server closes the connection.
    const socket = connect(server.port, '127.0.0.1', () => (hangsUp ? socket.end(text) : socket.write(text)));
    socket.on('data', data => {
      answer += data;
    });
    // A reset connection counts as an end too: `close` follows `error`, and without a listener
    // Node would throw the error.
    socket.on('error', () => {}).on('close', () => resolve(answer));
  });
}

/**
 * Stops before the blank line that ends the headers, so that a test can add its own.
 */
const SESSION = 'POST /api/session HTTP/1.1\r\nhost: game\r\ncontent-type: application/json\r\n';
const WHOLE_SESSION = `${SESSION}connection: close\r\ncontent-length: 2\r\n\r\n{}`;

test('a file comes compressed each time, and anew once it has changed', async () => {
  const page = join(folder, 'index.html');
  const download = async () => {
    const response = await fetch(`http://127.0.0.1:${server.port}/`);
    return [response.headers.get('content-encoding'), response.headers.get('content-type'), await response.text()];
  };
  writeFileSync(page, 'old');
  // Sets the file's time far back. Both versions are three bytes long and written within moments,
  // so otherwise neither size nor time would surely tell them apart.
  utimesSync(page, 0, 0);
  const downloads = [await download(), await download()];
  writeFileSync(page, 'new');
  expect([...downloads, await download()]).toEqual(
    ['old', 'old', 'new'].map(text => ['gzip', 'text/html; charset=utf-8', text]),
  );
});

test('a page has one security policy, however it is asked for', async () => {
  writeFileSync(join(folder, 'index.html'), '<script>play()</script>');
  // A plain request, one for the headers alone, and one for the first four bytes. A policy worked
  // out from the bytes sent would differ between them.
  const requests: RequestInit[] = [{}, { method: 'HEAD' }, { headers: { range: 'bytes=0-3' } }];
  const answers = await Promise.all(requests.map(request => fetch(`http://127.0.0.1:${server.port}/`, request)));
  const [policy, ...others] = answers.map(answer => answer.headers.get('content-security-policy'));
  expect(policy).toContain('sha256-');
  expect(others).toEqual([policy, policy]);
});

test('the manifest, which keeps its name, comes again only once it has changed', async () => {
  const manifest = join(folder, 'res/manifest.json');
  const ask = (known = '') =>
    fetch(`http://127.0.0.1:${server.port}/res/manifest.json?build`, { headers: { 'if-none-match': known } });
  mkdirSync(join(folder, 'res'));
  writeFileSync(manifest, '{"build":1}');
  utimesSync(manifest, 0, 0);
  const known = (await ask()).headers.get('etag') ?? '';
  const again = await ask(known);
  expect([again.status, again.headers.get('cache-control'), await again.text()]).toEqual([304, 'no-cache', '']);
  writeFileSync(manifest, '{"build":2}');
  expect(await (await ask(known)).json()).toEqual({ build: 2 });
});

test('half-sent requests shut out nobody who shares their address, and end by themselves', async () => {
  let ended = 0;
  // Each claims 100 bytes and brings one. Nothing is awaited here, so all 260 are under way
  // together.
  const halfSent = Array.from({ length: 260 }, async () => {
    const answer = await exchange(`${SESSION}content-length: 100\r\n\r\n{`);
    if (answer.includes('408')) ended += 1;
  });
  expect(await exchange(WHOLE_SESSION)).toContain('200 OK');
  // Shows that the whole request above was answered while the half-sent ones were still open, not
  // after they had timed out.
  expect(ended).toBe(0);
  await Promise.all(halfSent);
  expect(ended).toBeGreaterThan(250);
});

/**
 * Builds the headers alone. The caller adds the body, and so may bring less than `size` claims.
 */
const upload = (size: number, player = '') =>
  `POST /api/c/setUserCloudStorage HTTP/1.1\r\nhost: game\r\ncontent-type: application/json\r\nconnection: close\r\ncookie: ${player}\r\ncontent-length: ${size}\r\n\r\n`;

/** Begins a request, and gathers what comes back. */
function begin(text: string) {
  const socket = connect(server.port, '127.0.0.1').on('error', () => {});
  // The caller gets this object at once, and `answer` goes on growing in it. Tests therefore poll
  // the field instead of copying it.
  const begun = { socket, answer: '' };
  socket.on('data', data => {
    begun.answer += data;
  });
  socket.write(text);
  return begun;
}

// The columns are the number of uploads, the bytes each claims and the bytes each brings. The
// first row claims nearly 20 MB and brings 600 kB, the second claims nearly 100 MB and brings 12
// MB, the third claims 9.9 MB and brings nothing, and the last brings almost all of its 10 MB.
test.each([
  ['that claim much and bring little', 40, 499_000, 15_000],
  ['that claim much and bring a lot', 200, 499_000, 60_000],
  ['that claim as much as a usual save, and bring nothing', 900, 11_000, 0],
  ['that bring all but a byte', 20, 500_000, 499_999],
])("half-sent uploads %s don't push out a neighbour's", async (_case, count, length, brought) => {
  const neighbour = begin(upload(12_000) + 'x'.repeat(500));
  // Lets the neighbour's first 500 bytes arrive before the strangers do, so that his is the oldest
  // unfinished upload.
  await setTimeout(100);
  const strangers = Array.from({ length: count }, () => begin(upload(length) + 'x'.repeat(brought)));
  await setTimeout(2000);
  neighbour.socket.write('x'.repeat(11_500));
  // He sent no cookie, so this refusal is the proper answer to his upload. Had he been pushed out,
  // it would not come.
  await expect.poll(() => neighbour.answer).toContain('No session');
  // The server is shared, so these uploads would otherwise weigh on the next test.
  for (const { socket } of strangers) socket.destroy();
});

test("a save that is still on its way doesn't undo a newer one", async () => {
  const call = (path: string, cookie: string, data = {}) =>
    fetch(`http://127.0.0.1:${server.port}/api${path}`, {
      method: 'POST',
      headers: { 'content-type': 'application/json', cookie },
      body: JSON.stringify(data),
    });
  const cookie = (await call('/session', '')).headers.get('set-cookie')?.split(';')[0] ?? '';
  const save = (note: string) => ({ data: JSON.stringify({ MAIN: { note }, __version__: 1 }) });
  const text = JSON.stringify(save('older'));
  // The text is plain ASCII, so its length in characters is also its length in bytes. Twenty of
  // them go now, and the rest once the newer save is stored.
  const older = begin(upload(text.length, cookie) + text.slice(0, 20));
  // Whoever connects later is read later.
  await exchange(WHOLE_SESSION);
  const newer = await answerOf(await call('/c/setUserCloudStorage', cookie, save('newer')));
  older.socket.write(text.slice(20));
  await expect.poll(() => older.answer).toContain('"code":0');
  const kept = await answerOf(await call('/c/getUserCloudStorage', cookie));
  expect([newer.code, kept.data]).toEqual([1, save('newer').data]);
});

test("a flood through a proxy doesn't hold up the proxy's other callers", async () => {
  const proxies = ['127.0.0.1'];
  const service = await localService(Date.now, undefined, proxies);
  const proxied = await serveGame({ folder, service, proxies, hostname: '127.0.0.1', port: 0 });
  const answered: string[] = [];
  const ask = async (caller: string) => {
    const headers = { 'content-type': 'application/json', 'x-forwarded-for': caller };
    await fetch(`http://127.0.0.1:${proxied.port}/api/session`, { method: 'POST', headers, body: '{}' });
    answered.push(caller);
  };
  // The lone caller asks last. Served in order of arrival he would come out near position 200, so
  // a place below 100 shows that turns go by forwarded address, not by the proxy's.
  await Promise.all([...Array(200).fill('203.0.113.7'), '198.51.100.1'].map(ask));
  await proxied.close();
  expect(answered.indexOf('198.51.100.1')).toBeLessThan(100);
});

test('what no browser sends ends its connection, and leaves nothing in the log', async () => {
  const log = vi.spyOn(console, 'error');
  const packet = await exchange(`${SESSION}content-length: 2\r\n\r\n{}`.repeat(200));
  // Splitting gives one piece more than there are matches, so at most 8 of the 200 requests sent
  // in one go were answered.
  expect(packet.split('200 OK').length).toBeLessThan(10);
  expect(await exchange(`${SESSION}transfer-encoding: chunked\r\n\r\n1\r\n{\r\n`)).toContain('411');
  await exchange(`${SESSION}content-length: 100\r\n\r\n{`, true);
  expect(await exchange(`${SESSION}connection: close\r\ncontent-length: 9000000\r\n\r\n{`)).toContain('413');
  expect(await exchange(WHOLE_SESSION)).toContain('200 OK');
  expect(log).not.toHaveBeenCalled();
});
