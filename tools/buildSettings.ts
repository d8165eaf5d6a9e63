import { execSync } from 'node:child_process';
import { statSync } from 'node:fs';
import { join } from 'node:path';
import { type BuildSettings, buildSettings as defaults } from '../src/foundation/buildSettings.ts';
import { ROOT } from './paths.ts';

const LAST_COMMIT = 'git --git-dir=.git rev-list --timestamp --max-count=1 HEAD';

/** Its time stands for the build's own, so that all machines build the same files from it. */
function lastCommit(root: string): [time: Date, hash?: string] {
  try {
    const answer = execSync(LAST_COMMIT, { cwd: root, encoding: 'utf8', stdio: 'pipe' });
    const [seconds, hash] = answer.trim().split(' ');
    return [new Date(Number(seconds) * 1000), hash.slice(0, 9)];
  } catch {
    // In an archive each file has the commit's time.
    return [statSync(join(root, 'package.json')).mtime];
  }
}

/** What the bundler writes into the game about this build. Times are UTC, so that builds compare wherever they are made. */
export function buildSettings(isDevelopment: boolean, root = ROOT): BuildSettings {
  const [time, commit] = lastCommit(root);
  const [year, month, day, hour, minute, second] = time.toISOString().split(/\D/);
  return {
    isDevelopment,
    hash: `${year}-${month}-${day} ${hour}:${minute}:${second} +0000-vesqora-${commit ?? 'unknown'}`,
    time: `${year}年${month}月${day}日-${hour}时${minute}分${second}秒`,
    isCommitKnown: commit !== undefined,
    patchPublicKey: process.env.PATCH_PUBLIC_KEY ?? '',
    debugTapCode: process.env.DEBUG_TAP_CODE || defaults.debugTapCode,
  };
}
