import { FAILURE, type Feature, type Host, SUCCESS } from './Host';

/** Shows an ad, and reports at its end whether it was watched in full. */
export type AdPlayer = (onEnd: (isWatched: boolean) => void) => void;

/** Rewarded ads, one at a time. Banners and the other kinds don't open. */
export function rewardedAds(play: AdPlayer): Feature {
  let host: Host;
  let isPlaying = false;
  return {
    start(started) {
      host = started;
    },
    commands: {
      '/c/openAdv': ({ advId, userData, type }) => {
        if (type !== 'video' || isPlaying) return { code: FAILURE, advId };
        isPlaying = true;
        host.tell('/c/openAdvResult', { code: SUCCESS, advId, userData, type });
        host.setSilent('ad', true);
        play(isWatched => {
          isPlaying = false;
          host.setSilent('ad', false);
          host.tell('/c/rewardAdvResult', { code: isWatched ? SUCCESS : FAILURE, advId, userData });
        });
      },
    },
  };
}
