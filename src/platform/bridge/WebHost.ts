import { director } from '@/engine/director';
import { world } from '@/engine/world';
import { log } from '@/foundation/log';
import { hasHost, isClosed, publishMiddleware, STAND_IN, type TavoSdkMiddleware } from './TavoSdkMiddleware';

const TOO_LATE =
  'A host attached to TavoSdkMiddleware after the game had loaded. It is not initialised and gets no commands.';
const CLOSED = 'TavoSdkMiddleware is frozen, so the game cannot answer through it, and plays without that host.';

/** Whom the game talks to in a page: the host that the page brings, else our own. One run has one host throughout. */
export class WebHost {
  static middleware: TavoSdkMiddleware;
  /** The page's host, as it was last seen. */
  private static brought: unknown;
  private static bSettled = false;

  static choose(): void {
    const published = publishMiddleware(world.globals);
    this.brought = hasHost(published) ? published : undefined;
    this.middleware = this.brought ? published : publishMiddleware(world.globals, STAND_IN);
    this.bSettled = false;
  }

  /**
   * Looks for a host that has attached since. Loading begins anew for it, since the channel's records, the player's
   * id and the cloud copy all came from the one before.
   */
  static watch(): void {
    const published = world.globals.TavoSdkMiddleware;
    if (published === this.brought || !hasHost(published)) return;
    this.brought = published;
    if (isClosed(published) || this.bSettled) {
      log.warn(isClosed(published) ? CLOSED : TOO_LATE);
      return;
    }
    log.info('A host has attached to TavoSdkMiddleware. The game starts again with it.');
    this.middleware.fOnResponseCallback = null;
    this.middleware.dismiss?.();
    director.restart();
  }

  /** Play begins, and nobody takes the host's place any more. */
  static settle(): void {
    this.bSettled = true;
  }
}
