import { once } from 'node:events';
import { constants, openSync } from 'node:fs';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

/** What listens on a name in here is gone with its process. Elsewhere it would leave a file behind. */
const NAMES = { linux: '\0', win32: '\\\\.\\pipe\\' }[process.platform];
/** macOS locks a file for as long as it is open. */
const O_EXLOCK = 0x20;

/** Takes a place that only one process at a time can have, until it ends, however it ends. Tells whether it was free. */
export async function takePlace(name) {
  // Up to version 20, Node.js fills up the names on Linux itself, and would not see those of later ones.
  const place = `vesqora-${name}`.padEnd(107, '-');
  try {
    if (NAMES) {
      const owner = createServer().unref();
      await once(owner.listen(NAMES + place), 'listening');
    } else {
      openSync(join(tmpdir(), place), constants.O_CREAT | constants.O_NONBLOCK | O_EXLOCK);
    }
    return true;
  } catch (error) {
    // A sandbox may grant no place to anybody.
    return error.code !== 'EADDRINUSE' && error.code !== 'EAGAIN';
  }
}
