/** What the game and a web host exchange their texts through. The host page replaces the first three members. */
export interface TavoSdkMiddleware {
  initTavosdk(): unknown;
  request(text: string): unknown;
  isAllowStartGame(): boolean;
  fOnResponseCallback: ((text: string) => void) | null;
  registerOnResponseCallback(callback: (text: string) => void): void;
  onResponse(text: string): void;
}

const sendNothing = () => false;

/** Answers the global middleware, making it first if need be. What a host page has already put there stays. */
export function publishMiddleware(globals: { TavoSdkMiddleware?: unknown }): TavoSdkMiddleware {
  const brought: object = globals.TavoSdkMiddleware ?? {};
  const inert: TavoSdkMiddleware = {
    initTavosdk() {},
    request: sendNothing,
    isAllowStartGame: () => true,
    fOnResponseCallback: null,
    registerOnResponseCallback(callback) {
      middleware.fOnResponseCallback = callback;
    },
    onResponse: text => middleware.fOnResponseCallback?.(text),
  };
  const middleware: TavoSdkMiddleware = Object.assign(brought, { ...inert, ...brought });
  globals.TavoSdkMiddleware = middleware;
  return middleware;
}

export const hasHost = (middleware: TavoSdkMiddleware) => middleware.request !== sendNothing;
