// Every script runs this first. Old versions of Node.js must be able to read it, to tell which one is needed.
import { existsSync, readFileSync, statSync } from 'node:fs';

function refuse(reason) {
  console.error(reason);
  process.exit(1);
}

const [major, minor] = process.versions.node.split('.').map(Number);
if (major < 20 || major === 21 || (major === 20 && minor < 19) || (major === 22 && minor < 12))
  refuse(`The game needs Node.js 20.19, or 22.12 or later. This is ${process.versions.node}.`);

const folder = process.cwd();
if (/[#?*]/.test(folder))
  refuse(`The game can't be built in a folder with #, ? or * in its path. Rename or move it: ${folder}`);

const changed = file => (existsSync(file) ? statSync(file).mtimeMs : 0);

/** npm writes its list last. It leaves out the bundler's binary where that doesn't fit the machine or its Node.js. */
function isInstalled() {
  const list = 'node_modules/.package-lock.json';
  const binary = `node_modules/@rolldown/binding-${process.platform}-${process.arch}`;
  if (!existsSync(list) || changed(list) < changed('package-lock.json')) return false;
  return readFileSync(list, 'utf8').includes(binary);
}

if (!isInstalled()) import('./installPackages.mjs').then(({ installPackages }) => installPackages(isInstalled));
