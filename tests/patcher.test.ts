/*
 * Runs the updater against a local HTTP server and a temporary folder, and tells from one resource
 * which level the game ends on. Three small builds are written once, the archives between them are
 * made from those, and `publish` signs a list and puts it with its archives into `served`. Each
 * `launch` starts an app on the shared `storage` and writable folder, so a second launch in a test
 * continues the same installation. `reinstall` wipes both before each test. The list can be
 * published only after `beforeAll` has set `packaged`, which needs the server's port.
 */
import * as fs from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { strFromU8, strToU8, zipSync } from 'fflate';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { director } from '@/engine/director';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { JsonAsset } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import type { FileSystem } from '@/engine/world';
import { usePatchedResources } from '@/platform/patcher/patchedResources';
import type { PatchInfo } from '@/platform/patcher/patchInfo';
import { UPDATER_UI_MSG, UpdaterScript } from '@/platform/patcher/UpdaterScript';
import { archiveOfChanges, makeKeys, signed, withPatch } from '../tools/patch/makePatch';

const keys = makeKeys();
const root = fs.mkdtempSync(join(tmpdir(), 'vesqora-patch-'));
/**
 * Bodies by file name, after the path that `packaged` spells out. A name that is absent gets a
 * 404, and 'cut off' marks a download that breaks.
 */
const served = new Map<string, Uint8Array | 'cut off'>();
const server = createServer((request, response) => {
  const body = served.get(request.url?.replace('/patches/vesqora/test/', '') ?? '');
  // Promises 99 bytes, sends two and drops the connection once they are written, so the client
  // meets a failed transfer and not merely a short file.
  if (body === 'cut off') response.writeHead(200, { 'content-length': 99 }).write('PK', () => response.destroy());
  else response.writeHead(body ? 200 : 404).end(body);
});
let packaged: PatchInfo;
let storage: Map<string, string>;

/** A build whose one resource tells which it is. */
function writeBuild(level: number): string {
  const folder = join(root, `build${level}`);
  const manifest = { resources: { 'cfg/level': { kind: 'json', file: `level.${level}.json` } } };
  fs.mkdirSync(folder);
  // The manifest proper lists nothing and points to `whole.json`, which names the resource. The
  // level is part of the resource's file name, so the files of several levels can lie side by
  // side.
  fs.writeFileSync(join(folder, 'manifest.json'), JSON.stringify({ resources: {}, whole: 'whole.json' }));
  fs.writeFileSync(join(folder, 'whole.json'), JSON.stringify(manifest));
  fs.writeFileSync(join(folder, `level.${level}.json`), `${level}`);
  return folder;
}
const [build12, build13, build14] = [12, 13, 14].map(writeBuild);
const [patch13, patch14] = [archiveOfChanges(build12, build13), archiveOfChanges(build13, build14)];

/**
 * Starts from the packaged list on each call, and every archive raises `P_ID` by one: two archives
 * give 13 and 14, one gives 13. Archives served earlier stay in `served`, but a new list doesn't
 * name them.
 */
function publish(archives: Uint8Array[], privateKey = keys.privateKey): void {
  let list = packaged;
  for (const archive of archives) {
    list = withPatch(list, archive, privateKey);
    served.set(`${list.P_ID}.zip`, archive);
  }
  served.set('patch_info.json', strToU8(JSON.stringify(list)));
}

/** Starts the app until the patcher lets it go on. `beforeWrite` may throw, as a full disk or a dying process would. */
async function launch({
  publicKey = keys.publicKey,
  beforeWrite = () => {},
  Updater = UpdaterScript,
  messages = [] as string[],
} = {}) {
  // Wraps a write so that `beforeWrite` runs first; when that throws, the write doesn't happen.
  // Files, folders, renames, removals and stored values all pass through it, so one counter can
  // cover them together.
  const guarded =
    <Values extends unknown[]>(write: (...values: Values) => unknown) =>
    (...values: Values) => {
      beforeWrite();
      write(...values);
    };
  const fileSystem: FileSystem = {
    writablePath: join(root, 'writable'),
    // `resolve` leaves an absolute path as it is and looks up a relative one, such as
    // `src/patch_info.json`, under the test's root.
    exists: path => fs.existsSync(resolve(root, path)),
    read: path => fs.readFileSync(resolve(root, path)),
    write: guarded((path, bytes) => fs.writeFileSync(path, bytes)),
    makeDirectory: guarded(path => fs.mkdirSync(path, { recursive: true })),
    rename: guarded(fs.renameSync),
    remove: guarded(path => fs.rmSync(path, { recursive: true })),
  };
  const platform = { isNative: true, isBrowser: false };
  const app = new HeadlessWorld({
    storage,
    fileSystem,
    platform,
    // The app's own files come from build 12, whatever has been patched since.
    readFile: file => fs.readFileSync(resolve(build12, file)),
  });
  app.storage.setItem = guarded((key, value) => storage.set(key, value));
  app.http = ({ url }, done) => {
    // Success and failure are handlers of the same `then`, so an error thrown inside `done` can't
    // make it run a second time with that error.
    fetch(url)
      .then(async response => ({ status: response.status, bytes: new Uint8Array(await response.arrayBuffer()) }))
      .then(
        response => done(null, response),
        error => done(error, null),
      );
    return () => {};
  };

  let starts = 0;
  // The callback runs again when the patcher restarts the game, which is what `starts` counts.
  // Patched resources are switched on before the updater begins.
  app.start(() => {
    starts += 1;
    usePatchedResources();
    new Updater(director.scene, message => messages.push(message), publicKey).startUpdate();
  });
  // Five starts are the limit, so a patcher that restarts the game over and over fails the test
  // and doesn't hang it.
  while (!messages.includes(UPDATER_UI_MSG.ENTER_NEXT_SCENE) && starts < 5) await app.settle();

  // Loaded after the patcher has let go, so the value tells which files the game really uses.
  resources.load('cfg/level', JsonAsset);
  await app.settle();
  return { level: resources.get('cfg/level', JsonAsset)?.json, messages, starts };
}

function reinstall(): void {
  storage = new Map();
  fs.rmSync(join(root, 'writable'), { recursive: true, force: true });
}

beforeAll(async () => {
  // Port 0 lets the system choose a free port, which `address()` can tell only once the server
  // listens.
  await new Promise<void>(listening => server.listen(0, '127.0.0.1', listening));
  const HOST = `127.0.0.1:${(server.address() as AddressInfo).port}`;
  packaged = { PATCH_LIST: [], P_ID: 12, HOST, HOST_CDN: '', PATCH_PATH: 'patches', APP: 'vesqora', CHANNEL: 'test' };
  fs.mkdirSync(join(root, 'src'));
  fs.writeFileSync(join(root, 'src/patch_info.json'), JSON.stringify(packaged));
});

beforeEach(() => {
  reinstall();
  publish([patch13, patch14]);
});

afterAll(() => {
  server.close();
  fs.rmSync(root, { recursive: true });
});

test('patches are applied in order, and the restarted game loads their files', async () => {
  // Two starts mean that both patches went in before a single restart. The launch after that finds
  // nothing new and needs no restart.
  expect(await launch()).toMatchObject({ level: 14, starts: 2 });
  expect(storage.get('PATCH_PID')).toBe('14');
  expect(await launch()).toMatchObject({ level: 14, starts: 1 });
});

test('a list in the order 14, 13 leaves the files of both, those of 13 on top, until 14 is fetched again', async () => {
  // Patch 13 was made last, and its manifest names a file that came with patch 14.
  const manifestOf = (file: string) => strToU8(JSON.stringify({ resources: { 'cfg/level': { kind: 'json', file } } }));
  const archives = new Map([
    [14, zipSync({ 'manifest.json': manifestOf('a.json'), 'a.json': strToU8('"a"'), 'b.json': strToU8('"b"') })],
    [13, zipSync({ 'manifest.json': manifestOf('b.json') })],
  ]);
  const publishBackwards = () => {
    let list = packaged;
    for (const [pid, archive] of archives) {
      // `withPatch` numbers an archive one above the list's `P_ID`, so setting that to `pid - 1`
      // gives the archive its own number, whatever the order.
      list = withPatch({ ...list, P_ID: pid - 1 }, archive, keys.privateKey);
      served.set(`${pid}.zip`, archive);
    }
    // The loop leaves the list at 13. Raising it to 14 changes what was signed, so it has to be
    // signed again.
    served.set('patch_info.json', strToU8(JSON.stringify(signed({ ...list, P_ID: 14 }, keys.privateKey))));
  };
  publishBackwards();
  // The restarted game finds the service gone.
  const beforeWrite = () => void (storage.get('PATCH_PID') === '14' && served.delete('patch_info.json'));
  // The hook takes the list away at the first write after 14 has been stored. Patch 13 still goes
  // in, and its manifest names `b.json`, which lies there from patch 14.
  expect((await launch({ beforeWrite })).level).toBe('b');
  expect(storage.get('PATCH_PID')).toBe('13');

  // The stored level is 13, so a list at 14 counts as newer and patch 14 is laid on top once more,
  // which brings back `a.json`.
  publishBackwards();
  expect((await launch()).level).toBe('a');
  expect(await launch()).toMatchObject({ level: 'a', starts: 1 });
});

test('the patcher builds its interface before it asks, and leaves the description that it ended with', async () => {
  const order: string[] = [];
  class WithUi extends UpdaterScript {
    protected override buildUi(): void {
      order.push('buildUi');
    }
  }
  // The same array takes the messages and the mark from `buildUi`, so it shows the order between
  // the two.
  await launch({ Updater: WithUi, messages: order });
  expect(order.slice(0, 2)).toEqual(['buildUi', UPDATER_UI_MSG.GET_VERSION_START]);
  expect(UpdaterScript.patchInfo?.P_ID).toBe(14);

  // A list that is older than the level in use is not taken.
  publish([patch13]);
  await launch();
  expect(UpdaterScript.patchInfo?.P_ID).toBe(12);
});

/**
 * Alters the level after signing, so the signature no longer fits the list.
 */
const forgeList = () => {
  const list = served.get('patch_info.json');
  if (list instanceof Uint8Array)
    served.set('patch_info.json', strToU8(strFromU8(list).replace('"P_ID":14', '"P_ID":15')));
};
/**
 * The archive is properly signed and arrives whole, but its manifest breaks off in the middle. The
 * download is reported as a success and the level still stays at 12.
 */
const breakManifest = () => publish([zipSync({ 'manifest.json': strToU8('{"resour') })]);
const climbOut = () => publish([patch13, zipSync({ '../../escaped': strToU8('x') })]);

// Each row gives what goes wrong, how to bring it about, the level that remains and a message that
// must appear. Where 14 fails, 13 stays in use; where 13 fails, a good 14 isn't applied over the
// gap.
test.each([
  ['no list', () => served.delete('patch_info.json'), 12, UPDATER_UI_MSG.GET_VERSION_ERROR],
  [
    'an object for a level',
    () => served.set('patch_info.json', strToU8('{"P_ID":{}}')),
    12,
    UPDATER_UI_MSG.GET_VERSION_ERROR,
  ],
  ['a changed list', forgeList, 12, UPDATER_UI_MSG.GET_VERSION_ERROR],
  ["a stranger's list", () => publish([patch13], makeKeys().privateKey), 12, UPDATER_UI_MSG.GET_VERSION_ERROR],
  ['a download that is cut off', () => served.set('14.zip', 'cut off'), 13, UPDATER_UI_MSG.DOWNLOAD_ERROR],
  ['another archive than the list names', () => served.set('13.zip', patch14), 12, UPDATER_UI_MSG.DOWNLOAD_ERROR],
  ['an entry that climbs out', climbOut, 13, UPDATER_UI_MSG.DOWNLOAD_ERROR],
  ['a signed patch whose manifest is damaged', breakManifest, 12, UPDATER_UI_MSG.DOWNLOAD_SUCCESS],
])('after %s the game starts on what it has', async (_name, spoil, level, message) => {
  spoil();
  const run = await launch();
  expect(run.level).toBe(level);
  expect(run.messages).toContain(message);
  expect(fs.existsSync(join(root, 'escaped'))).toBe(false);
});

test('a build without a key applies no patch', async () => {
  expect((await launch({ publicKey: '' })).level).toBe(12);
});

test('whichever write is the last to succeed, the game starts on a whole level and catches up later', async () => {
  const levels = new Set();
  // Allows no write at first, then one more in each round, until a run reaches 14. Once `left` is
  // used up it goes on falling, so every later write in that run fails too.
  for (let writes = 0; !levels.has(14); writes++) {
    reinstall();
    let left = writes;
    const beforeWrite = () => {
      if (left-- <= 0) throw new Error('The disk is gone');
    };
    const run = await launch({ beforeWrite });
    expect(run.starts).toBeLessThanOrEqual(2);
    // The level that was loaded must be the one that was stored, or 12 when nothing was stored. A
    // difference would mean that files and record had come apart.
    expect(run.level).toBe(Number(storage.get('PATCH_PID') ?? 12));
    levels.add(run.level);
    // The same installation, now with a working disk, must get to 14 from wherever it was stopped.
    expect((await launch()).level).toBe(14);
  }
  expect(levels).toEqual(new Set([12, 13, 14]));
});
