/*
 * Runs the install script in child processes, against a local HTTP server that plays the npm
 * registry. That server has no request handler: a test waits for the request itself, which holds
 * an installation at a known point until the test answers or kills it. The other tests cover a
 * place that can't be taken because listening fails, and the refusal of unfit Node.js versions and
 * folders.
 */
import { execFileSync, spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import { type AddressInfo, Server } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import { expect, onTestFinished, test, vi } from 'vitest';
import { ROOT } from './paths';
import { takePlace } from './takePlace.mjs';

const BINARY = `@rolldown/binding-${process.platform}-${process.arch}`;
const INSTALL = 'node tools/install.mjs';

/** A folder with a single package to install, which comes when the test answers its request. Its npm has more to say. */
async function smallProject() {
  const folder = mkdtempSync(join(tmpdir(), 'vesqora-install-'));
  // Port 0 lets the system pick a free port, so parallel runs don't collide.
  const registry = createServer().listen(0, '127.0.0.1');
  await once(registry, 'listening');
  onTestFinished(() => {
    registry.close();
    rmSync(folder, { recursive: true });
  });
  const { port } = registry.address() as AddressInfo;
  const address = `http://127.0.0.1:${port}/`;
  const resolved = `${address}${BINARY}.tgz`;
  const game = { name: 'game', dependencies: { [BINARY]: '1.0.0' } };
  // The package bears the name of this machine's bundler binary, because that is the name the
  // install script looks for in npm's own list.
  const packages = { '': game, [`node_modules/${BINARY}`]: { version: '1.0.0', resolved } };
  const write = (file: string, content: object) => writeFileSync(join(folder, file), JSON.stringify(content));
  write('package.json', game);
  write('package-lock.json', { lockfileVersion: 3, packages });
  mkdirSync(join(folder, 'package'));
  write('package/package.json', { name: BINARY, version: '1.0.0' });
  // npm expects a package's files under one top folder in the archive, here `package`. Without an
  // encoding, the call returns the bytes as a Buffer, ready to be sent.
  const tarball = execFileSync('tar', ['-cz', 'package'], { cwd: folder });
  cpSync(join(ROOT, 'tools'), join(folder, 'tools'), { recursive: true });

  const { PATH } = process.env;
  // This wrapper prints its folder, then what the real npm prints, then `Done`, with CRLF line
  // ends. The folder is a path that exists but is no file, so the installer must pick the line
  // that names a file. Inside, PATH is the original one, or the wrapper would call itself forever.
  const talkative = `#!/bin/sh\nprintf '%s\\r\\n' "$PWD" "$(PATH='${PATH}' npm "$@")" Done`;
  writeFileSync(join(folder, 'npm'), talkative, { mode: 0o755 });

  const settings = { npm_config_cache: join(folder, 'cache'), npm_config_registry: address };
  const env = { ...process.env, ...settings, PATH: `${folder}:${PATH}` };
  return { registry, tarball, start: (command: string) => spawn('sh', ['-c', command], { cwd: folder, env }) };
}

// With `exec`, node replaces the shell and gets the signal itself. In the last case the signal
// ends just the shell, and the installer has to notice that its parent is gone.
test.skipIf(process.platform === 'win32').each<[string, string, NodeJS.Signals]>([
  ['broken off in its terminal', `exec ${INSTALL}`, 'SIGINT'],
  ['killed', `exec ${INSTALL}`, 'SIGKILL'],
  ['that ends with its shell', `${INSTALL}; true`, 'SIGTERM'],
])(
  'an installation %s is over at once, and one of those that wait for it installs all',
  async (_case, command, signal) => {
    const { registry, tarball, start } = await smallProject();
    const first = start(command);
    // The first request proves that npm is running and holds the place, so the starts that follow
    // must wait.
    await once(registry, 'request');
    const others = [start(INSTALL), start(INSTALL)];
    const outputs = others.map(({ stdout }) => text(stdout));
    // Both must have printed their waiting line before the first one ends, or one of them could
    // take the place without waiting.
    await Promise.all(others.map(({ stdout }) => once(stdout, 'data')));

    first.kill(signal);
    // This request comes from whichever waiting process took over. The listener is added in the
    // same tick as the kill, so the request can't be missed.
    const [, response] = await once(registry, 'request');
    response.end(tarball);
    // Either process may win, so the outputs are sorted: the bare waiting line comes before the
    // text that goes on after it. The loser finds the packages installed and prints nothing more.
    expect((await Promise.all(outputs)).sort()).toEqual([
      expect.stringMatching(/^Waiting.*\n$/),
      expect.stringMatching(/^Waiting.*\nInstalling.*\n\nadded 1 package in .*\n$/),
    ]);
    // Once all is installed, another start is silent.
    expect(await text(start(INSTALL).stdout)).toBe('');
  },
);

test('a sandbox that grants nobody a place keeps nobody out', async () => {
  // The spy sits on the prototype and so affects every server in this process until it is
  // restored.
  const listen = vi.spyOn(Server.prototype, 'listen').mockImplementation(() => {
    throw Object.assign(new Error('Denied'), { code: 'EAFNOSUPPORT' });
  });
  expect(await takePlace('test')).toBe(true);
  listen.mockRestore();
});

test('a Node.js or a folder that the game cannot be built with is told before anything is installed', () => {
  const needed = (file: string) => JSON.parse(readFileSync(join(ROOT, file), 'utf8')).engines.node;
  // The game's Node.js range must equal that of the installed vite, so an update of vite that
  // changes its range fails here.
  expect(needed('package.json')).toBe(needed('node_modules/vite/package.json'));

  const complaint = (node: string, cwd = ROOT) => {
    // The preloaded module replaces `process.versions` before the script reads it, so one real
    // Node.js can pose as any version.
    const pretend = `Object.defineProperty(process, 'versions', { value: { node: '${node}' } })`;
    const command = ['--import', `data:text/javascript,${pretend}`, join(ROOT, 'tools/install.mjs')];
    return spawnSync(process.execPath, command, { cwd, encoding: 'utf8' }).stderr;
  };
  // The list has both sides of each bound, such as 20.18.3 and 20.19.0, and a 21 release, since
  // that whole line is refused.
  const versions = ['18.20.4', '20.18.3', '20.19.0', '21.7.3', '22.11.0', '22.12.0', '24.0.0'];
  const refused = versions.filter(node => complaint(node).includes(`This is ${node}`));
  expect(refused).toEqual(['18.20.4', '20.18.3', '21.7.3', '22.11.0']);

  // The random ending is added after the `#`. Version 24.0.0 passes the first check, so the
  // complaint must be about the folder.
  const folder = mkdtempSync(join(tmpdir(), 'vesqora#'));
  expect(complaint('24.0.0', folder)).toContain(folder);
  rmSync(folder, { recursive: true });
});
