import { execSync } from 'node:child_process';
import { existsSync, statSync } from 'node:fs';
import { setTimeout } from 'node:timers/promises';
import { pathToFileURL } from 'node:url';
import { takePlace } from './takePlace.mjs';

const CHECK_MS = 200;

/** Runs npm within this very process. So whatever ends the one ends the other, and only one changes the packages. */
export async function installPackages(isInstalled) {
  const shell = process.ppid;
  const { dev, ino } = statSync('.', { bigint: true });
  const place = `install-${dev}-${ino}`;
  if (!(await takePlace(place))) {
    console.log('Waiting for another start, which installs the packages…');
    do await setTimeout(CHECK_MS);
    while (!(await takePlace(place)));
  }
  if (isInstalled()) return;

  console.log('Installing the packages…');
  const command = 'npm exec --loglevel=error --call "node --print process.env.npm_execpath"';
  // Some install an `npm` that prints lines of its own around this.
  const lines = execSync(command, { encoding: 'utf8' }).split(/\r?\n/);
  const npm = lines.find(line => existsSync(line) && statSync(line).isFile());
  process.argv = [process.execPath, npm, 'ci', '--include=dev', '--no-audit', '--no-fund', '--loglevel=error'];
  // npm would first undo what it has done, and complain of an end that isn't its own.
  const end = () => {
    process.removeAllListeners('exit');
    process.exit(1);
  };
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, end);
  // Most shells pass no signal on.
  setInterval(() => process.ppid === shell || end(), CHECK_MS).unref();
  await import(pathToFileURL(npm));
}
