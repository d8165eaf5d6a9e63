import { Timer } from '@/foundation/Timer';
import type { HostData, SerialCallback } from '@/platform/bridge/SdkLink';
import { succeeded } from '@/platform/results/fields';

/** Seconds after which a request without an answer counts as refused. A page may take twice 6 s to ask its service. */
export const RANK_TIMEOUT = 13;

/** Gets the host's answer when it accepted the request, and nothing when it refused or stayed silent. */
export type OnAnswer = (accepted: HostData | undefined) => void;

/** Sends one request to the rank service, and calls back exactly once. */
export function askRankService(send: (callback: SerialCallback) => void, onAnswer: OnAnswer): void {
  let bOpen = true;
  const finish = (answer?: HostData) => {
    if (!bOpen) return;
    bOpen = false;
    timeout.stop();
    onAnswer(answer && succeeded(answer) ? answer : undefined);
  };
  const timeout = Timer.callLater(RANK_TIMEOUT, () => finish());
  send(finish);
}

/** A callback that passes on only the last of `times` calls. */
export function afterCalls(times: number, done?: () => void): () => void {
  let left = times;
  return () => {
    left -= 1;
    if (left === 0) done?.();
  };
}
