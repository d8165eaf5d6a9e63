/*
 * Shapes the host's ad and payment results into typed payloads and relays them on the bus. The
 * declaration of Messages ties four of the message keys to these types, so the compiler checks
 * that each relay builds the payload its listeners expect.
 */
import { BaseMsg } from '@/foundation/BaseMsg';
import { echoedFields, type HostData } from '../bridge/SdkLink';
import { nothing, outcome, type ResultTable, relay, textOf, whole } from './fields';

export interface AdResult {
  /**
   * 0 when the host's code can't be read as a number.
   */
  code: number;
  msg: string;
  advId: string;
  /** The fields that went out with the request. */
  userData: HostData;
  /**
   * A missing, unreadable or zero count becomes 1.
   */
  actualShowCount: number;
}

export interface OpenAdResult extends AdResult {
  /**
   * Taken from the echoed request fields in userData, not from the result itself.
   */
  adEventId: unknown;
  type: string;
  rewardType: string;
  style: unknown;
}

const adResult = (data: HostData): AdResult => ({
  code: Number.parseInt(`${data.code}`, 10) || 0,
  msg: textOf(data.msg),
  advId: textOf(data.advId),
  userData: echoedFields(data.userData),
  actualShowCount: Number(data.actualShowCount) || 1,
});

function openAdResult(data: HostData): OpenAdResult {
  const result = adResult(data);
  const kind = { type: textOf(data.type), rewardType: textOf(data.rewardType), style: data.style || '' };
  return { ...result, adEventId: result.userData.adEventId, ...kind };
}

/**
 * The picked fields stay as the host sent them, of any type or undefined. Only userData is turned
 * into text.
 */
const payResult = (data: HostData) => ({
  ...outcome(data, 'code', 'msg', 'payId', 'shopId', 'orderId'),
  userData: textOf(data.userData),
});

export type PayResult = ReturnType<typeof payResult>;

declare module '@/foundation/MsgHandler' {
  interface Messages {
    SDK_PAY_RESULT: PayResult;
    SDK_OPEN_ADV_RESULT: OpenAdResult;
    SDK_REWARD_ADV_RESULT: AdResult;
    SDK_PRE_PAY_RESULT: PayResult;
  }
}

export const adResults = (): ResultTable => ({
  '/c/openAdvResult': relay(BaseMsg.SDK_OPEN_ADV_RESULT, openAdResult),
  '/c/rewardAdvResult': relay(BaseMsg.SDK_REWARD_ADV_RESULT, adResult),
  '/c/payResult': relay(BaseMsg.SDK_PAY_RESULT, payResult),
  '/c/prePayResult': relay(BaseMsg.SDK_PRE_PAY_RESULT, payResult),
  '/c/getDynamicPayInfoResult': relay(BaseMsg.SDK_GET_DYNAMIC_PAY_INFO, whole),
  '/c/postMegadataResult': nothing,
});
