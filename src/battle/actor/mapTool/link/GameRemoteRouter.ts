import { isMap } from '@/foundation/helpers/data';
import { log } from '@/foundation/log';
import { FILE_SERVER, type RoutedMessage } from './frames';
import { NetworkWS } from './NetworkWS';
import type { SeasionWS } from './SeasionWS';

/** The map tool's one link to the file server on the developer's machine. */
export class GameRemoteRouter {
  private static _instance: GameRemoteRouter | undefined;
  private static _bLinking = false;

  private readonly __registedRouter = new Map<unknown, (data: unknown) => void>();

  private constructor(private readonly seasion: SeasionWS) {
    seasion.on('data', message => {
      if (isMap(message)) this.__registedRouter.get(message.route)?.(message.data);
    });
  }

  static get bLinking(): boolean {
    return this._bLinking;
  }

  /** The open link. Without one it starts an attempt, and answers nothing for now. */
  static get instance(): GameRemoteRouter | undefined {
    this.create();
    return this._instance;
  }

  static create(): void {
    if (this._instance || this._bLinking) return;

    this._bLinking = true;
    const seasion = NetworkWS.newSeasion(FILE_SERVER.host, FILE_SERVER.port);
    seasion.on('open', () => {
      this._instance = new GameRemoteRouter(seasion);
      this._bLinking = false;
    });
    seasion.on('error', () => {
      log.error('链接存档服务器失败!');
      this._bLinking = false;
    });
    seasion.on('close', () => {
      if (this._instance?.seasion === seasion) this._instance = undefined;
    });
  }

  static reset(): void {
    this._instance?.seasion.close();
    this._instance = undefined;
    this._bLinking = false;
  }

  sendMsgToServer(message: RoutedMessage): void {
    this.seasion.write(message);
  }

  /** A later handler for a route replaces the earlier one. */
  registerRouter(route: string, handler: (data: unknown) => void): void {
    this.__registedRouter.set(route, handler);
  }
}
