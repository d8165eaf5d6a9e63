// Runs before anything is installed, so it is plain JavaScript and needs nothing but Node.js.
import { execSync } from 'node:child_process';
import { statSync } from 'node:fs';

const changed = file => statSync(file, { throwIfNoEntry: false })?.mtimeMs ?? 0;

if (changed('node_modules/.package-lock.json') < changed('package-lock.json')) {
  console.log('Installing the packages…');
  execSync('npm ci --include=dev --no-audit --no-fund --loglevel=error', { stdio: 'inherit' });
}
