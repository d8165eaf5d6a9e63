/*
 * Opens a web socket whose events go to the SeasionWS it returns.
 */
import { world } from '@/engine/world';
import { log } from '@/foundation/log';
import { SeasionWS } from './SeasionWS';

export class NetworkWS {
  /** Answers at once; the connection opens, or fails, later. */
  static newSeasion(host: string, port: number): SeasionWS {
    const address = `ws://${host}:${port}`;
    log.log('连接地址:', address);
    const seasion = new SeasionWS();
    const socket = world.openSocket?.(address, seasion);
    // Without a socket the error is deferred, so that the caller can attach its listeners first.
    if (socket) seasion.setSocket(socket);
    else world.clock.defer(() => seasion.onError());
    return seasion;
  }
}
