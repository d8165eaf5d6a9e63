/*
 * Plays the part of a publisher's host, so that screens which depend on one have something to
 * show. It switches the features on and answers the game's commands with success. Shares, the feed
 * subscription and the games tried are remembered in variables of the call, so a later query
 * reflects an earlier command, and a new sampleChannel() begins afresh. Two commands report their
 * result by a message through the host, which start has to deliver first.
 */
import { COP_DB_ID } from '@/config/ids/rows';
import { type Feature, type Host, SUCCESS } from '@/host/Host';
import { createChannelInfo } from '@/platform/channel/ChannelInfo';

const GAMES = ['pet-carp', 'pet-hare', 'pet-panda', 'pet-turtle', 'pet-whelp', 'pet-hedgehog'];
const RATIOS = Object.values(COP_DB_ID).filter(id => id.endsWith('_ratios') || id === 'a_channel_more_game');
/** Longer than any of those lists. */
const ALWAYS = Array(10).fill(100).join(';');
/** What describes a host or this launch, and is no feature. */
const OTHER_FLAGS = ['isLaunchGameFromChannelFeed', 'isThirdExit', 'isUseSdkRank'];
/**
 * An action outside this table gets an undefined code.
 */
const RECORD_CODES: Record<string, number> = { start: 1, pause: 2, resume: 3, stop: 4 };

/** A publisher's host that has every feature, and at which the player agrees to everything. */
export function sampleChannel(): Feature {
  // Read from the channel info itself, so a new flag whose name begins with "is" is switched on
  // here too, unless it is listed above.
  const flags = Object.keys(createChannelInfo()).filter(name => name.startsWith('is') && !OTHER_FLAGS.includes(name));
  // Holds game indexes counted from 1. The set compares without converting, so gameIndex has to
  // arrive as a number to match position + 1 in the jump list.
  const triedGames = new Set<unknown>();
  const agreed = () => ({ code: SUCCESS });
  let host: Host;
  let shares = 0;
  let feedStatus = 0;

  return {
    baseInfo: { isSupportUserCloudStorage: true },
    channelInfo: { ...Object.fromEntries(flags.map(flag => [flag, true])), uuid: 'player' },
    switches: {
      ...Object.fromEntries(RATIOS.map(id => [id, ALWAYS])),
      b_invaite_reward: 'true',
      b_show_start_reward: 'true',
      b_show_shortcut_wx: 'true',
      b_show_douyin_more_game: 'true',
      b_show_cdk: 'true',
      b_follow_kuaishou: 'true',
    },
    start(started) {
      // Kept for the commands below; before this runs, host is undefined and host.tell would
      // throw.
      host = started;
    },
    commands: {
      '/c/addGameToMyFavorite': agreed,
      '/c/getUserCloudStorage': agreed,
      '/c/setUserCloudStorage': agreed,
      '/c/installShortcut': agreed,
      '/c/shareGameVideo': agreed,
      '/c/getShortcutState': () => ({ state: 1 }),
      '/c/addSubscribe': ({ subscribeId }) => ({ code: SUCCESS, subscribeId }),
      '/c/followOfficialAccount': ({ type }) => ({ code: SUCCESS, type }),
      '/c/recorderGameVideo': ({ action }) => ({ code: RECORD_CODES[`${action}`] }),
      '/c/navigateLaunchRewardScene': () => void host.tell('/c/launchRewardResult'),
      '/c/queryShare': () => ({ code: SUCCESS, result: shares }),
      '/c/openShare': () => {
        // Counts up with each share, so after two of them queryShare answers 2.
        shares += 1;
        return agreed();
      },
      '/c/checkChannelFeedSubscribeStatus': () => ({ code: SUCCESS, status: feedStatus }),
      '/c/requestChannelFeedSubscribe': () => {
        // From now on the status query answers 1 instead of 0.
        feedStatus = 1;
        return agreed();
      },
      '/c/openJump': ({ type }) => ({
        code: SUCCESS,
        type,
        jumpInfo: GAMES.map((game, position) => ({
          index: position + 1,
          url: `art/items/item-${game}`,
          rewards: [[2, 200]],
          bReceived: triedGames.has(position + 1),
        })),
      }),
      '/c/jumpOtherGame': ({ gameIndex, type }) => {
        // Other kinds of jump are agreed to without marking the game as tried.
        if (type !== 'reward') return agreed();
        // Has to be worked out before the game is added: the first jump to game 3 gives [[2,
        // 200]], a second gives an empty list, and the jump list then shows it as received.
        const rewards = triedGames.has(gameIndex) ? [] : [[2, 200]];
        triedGames.add(gameIndex);
        host.tell('/c/jumpOtherGameRewardResult', { code: SUCCESS, rewards });
      },
    },
  };
}
