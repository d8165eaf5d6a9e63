/*
 * Maps typed arguments onto the payloads of the host's commands and sends them through `send`.
 * Nothing is returned; answers arrive separately, by path.
 */
import { send } from '../bridge/SdkLink';

export interface AdLayout {
  x?: number;
  y?: number;
  width?: number;
  height?: number;
}

/** Payments, the host's ads and analytics. */
export const adCommands = {
  // Defaults replace undefined but not null, so a null `userData` or `layout` is sent as null.
  openAdv: (
    advId: string,
    userData: string | null = '{}',
    tag?: string | null,
    layout: AdLayout | null = {},
    multitonRewardMsg?: unknown,
    type?: string | null,
  ) => send('/c/openAdv', { advId, userData, tag, layout, multitonRewardMsg, type }),
  closeAdv: (advId: string, userData = '{}', type?: string | null) => send('/c/closeAdv', { advId, userData, type }),
  /** The place is given in fractions of the screen, from the left and from the bottom. */
  openGrid: (x: number, y: number, userData?: string, type = 'single', width?: number, height?: number) =>
    send('/c/openGridAd', { userData: { userData }, style: { x, y, width, height }, type }),
  // `type` has to match the one given to `openGrid`; both default to 'single'.
  closeGridAd: (type = 'single') => send('/c/closeGridAd', { userData: {}, type }),
  // Here the list itself is the payload, without a wrapping object.
  postMegadata: (event: readonly unknown[]) => send('/c/postMegadata', event),
  openPay: (payId: string | number, userData = '{}', shopId = '') => send('/c/openPay', { payId, shopId, userData }),
  getDynamicPayInfo: () => send('/c/getDynamicPayInfo', {}),
};
