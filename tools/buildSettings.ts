import { execSync } from 'node:child_process';
import { type BuildSettings, buildSettings as defaults } from '../src/foundation/buildSettings.ts';

function commit(): string {
  try {
    return execSync('git rev-parse --short=9 HEAD', { encoding: 'utf8', stdio: 'pipe' }).trim();
  } catch {
    return 'unknown';
  }
}

/** What the bundler writes into the game about this build. Times are UTC, so that builds compare wherever they are made. */
export function buildSettings(isDevelopment: boolean): BuildSettings {
  const [year, month, day, hour, minute, second] = new Date().toISOString().split(/\D/);
  return {
    isDevelopment,
    hash: `${year}-${month}-${day} ${hour}:${minute}:${second} +0000-vesqora-${commit()}`,
    time: `${year}年${month}月${day}日-${hour}时${minute}分${second}秒`,
    patchPublicKey: process.env.PATCH_PUBLIC_KEY ?? '',
    debugTapCode: process.env.DEBUG_TAP_CODE || defaults.debugTapCode,
  };
}
