/** What the game and a web host exchange their texts through. The host page replaces the first three members. */
export interface TavoSdkMiddleware {
  initTavosdk(): unknown;
  request(text: string): unknown;
  isAllowStartGame(): boolean;
  fOnResponseCallback: ((text: string) => void) | null;
  registerOnResponseCallback(callback: (text: string) => void): void;
  onResponse(text: string): void;
  /** Tells a host that another has taken its place. */
  dismiss?(): void;
}

type Members = Partial<TavoSdkMiddleware>;

/** Our own host has a middleware of its own under this name, so that it never touches the one that pages fill in. */
export const STAND_IN = 'vesqoraHost';

const doNothing = () => {};
const sendNothing = () => false;

/** Whether a page has frozen what it put there. The game can't add the members through which it would hear. */
export const isClosed = (middleware: unknown) => middleware != null && !Object.isExtensible(middleware);

/**
 * Answers a global middleware, making it first if need be. What a host page has put there stays, also if inherited.
 * One that is closed also stays, and the one that is answered has nobody behind it.
 */
export function publishMiddleware(globals: Record<string, unknown>, name = 'TavoSdkMiddleware'): TavoSdkMiddleware {
  const brought: Members = isClosed(globals[name]) ? {} : (globals[name] ?? {});
  const {
    initTavosdk = doNothing,
    request = sendNothing,
    isAllowStartGame = () => true,
    fOnResponseCallback = null,
    registerOnResponseCallback = callback => {
      brought.fOnResponseCallback = callback;
    },
    onResponse = text => brought.fOnResponseCallback?.(text),
  } = brought;
  const members = {
    initTavosdk,
    request,
    isAllowStartGame,
    fOnResponseCallback,
    registerOnResponseCallback,
    onResponse,
  };
  const middleware = Object.assign(brought, members);
  globals[name] ??= middleware;
  return middleware;
}

export const hasStarter = ({ initTavosdk = doNothing }: Members) => initTavosdk !== doNothing;

/** Whether a host has filled in a member. It may set its `request` only once it is started. */
export function hasHost(middleware: unknown): boolean {
  const members: Members = middleware ?? {};
  return hasStarter(members) || (members.request ?? sendNothing) !== sendNothing;
}
