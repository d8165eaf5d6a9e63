import { type Feature, type Fields, SUCCESS } from './Host';

const CREDITS = [
  'Icons made by Lorc, Delapouite, Sbed, Carl Olsen and Skoll, from game-icons.net,',
  'licensed under CC BY 3.0 (creativecommons.org/licenses/by/3.0).',
  'Recoloured and set on medals.',
].join('\n');

/** The answer of a host that has no better clock than the game itself. */
export const tellDeviceTime = (now: () => number): Fields => ({
  code: SUCCESS,
  bChange: false,
  serverTime: now(),
  bDeviceTime: true,
});

/** What any host of ours says, with or without a browser: who the game is, and the device's clock. */
export function basics(now: () => number): Feature {
  return {
    baseInfo: {
      gameName: '维斯寇拉',
      gameId: 'vesqora',
      gameLanguage: 'zh',
      channelName: 'web',
      isShowLicenceInfo: true,
      licenceInfo: CREDITS,
    },
    channelInfo: { isPayEnabled: false },
    switches: {
      // Nothing answers for rankings, gift codes and invitations until a later feature does.
      b_close_rank: 'true',
      b_show_cdk: 'false',
      b_invaite_reward: 'false',
      // These have no flag that could say "unsupported".
      a_privacy_policy_ratios: '0',
      a_jump_game_reward_ratios: '0',
      a_jump_game_single_ratios: '0',
    },
    commands: { '/c/checkTimeChange': () => tellDeviceTime(now) },
  };
}
