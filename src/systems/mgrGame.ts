/*
 * Holds small pieces of player state that battles and screens share: bought time and advertisement
 * counts for the battle aids, the host's nickname and user id, the feed subscription and its
 * reward, and the rule for starting guides. Lasting values live in one record, which setters
 * change and save through a single helper, while time used up during a battle only changes memory.
 * Identity is not saved: it is asked of the host in each run and arrives through message
 * listeners. It also queues the prefabs that a battle's stage needs.
 */
import * as v from 'valibot';
import { NEED_STATISTIC_AMOUNT_ITEM_IDS } from '@/config/ids/analytics';
import { GUIDE_ID } from '@/config/ids/guides';
import { BaseMsg } from '@/foundation/BaseMsg';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { Tools } from '@/foundation/Tools';
import type { TaskManager } from '@/foundation/tasks/TaskManager';
import { ChannelManager } from '@/platform/ChannelManager';
import { succeeded, textOf } from '@/platform/results/fields';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';
import { StatisticalManager } from '@/platform/StatisticalManager';
import { REASON } from '@/systems/data/REASON';
import { isMaterialMode, isRankClosed } from '@/systems/rules/switches';
import { GuideManager } from '@/ui/guide/GuideManager';
import { mgrGameStage } from './mgrGameStage';
import { mgrGameTimer } from './mgrGameTimer';
import { mgrItems } from './mgrItems';

/** Battle speeds of 1, 1.5 and 2. */
export enum GAME_SPEED_TYPE {
  /**
   * These are ordinals, not multipliers: `level2` is stored as 2 but stands for a speed of 1.5.
   */
  level1 = 1,
  level2 = 2,
  level3 = 3,
}

// After this many advertisements, an aid no longer runs out.
export const FOREVER_UPPER_SPEED_LEVEL2_AD_COUNT = 10;
export const FOREVER_UPPER_SPEED_LEVEL3_AD_COUNT = 20;
export const FOREVER_AUTO_SKILL_AD_COUNT = 10;

/**
 * Once this stage is passed, `isCanTrigerGuide` refuses every guide, completed or not.
 */
const LAST_GUIDED_STAGE = 3;
/** Guides that are left out once one of the listed guides, which teach the same, is completed. */
const GUIDES_REPLACED_BY: Partial<Record<number, number[]>> = {
  230: [110],
  [GUIDE_ID.EQUIPMENT]: [110],
  [GUIDE_ID.RUNE_STONES]: [130],
  [GUIDE_ID.SECOND_STONE]: [130],
  [GUIDE_ID.CORE_RELIC]: [180],
  [GUIDE_ID.LEVEL_UP]: [110, 230],
};

export const FEED_SCENE = 3;
export const NOT_SUBSCRIBED = '0';

/** The prefabs that battles need, by the stages on which they can first and last appear. Stage 0 is a duel. */
const BATTLE_PREFABS = [
  {
    from: 0,
    urls: [
      'game/effect/EffKnifeLight',
      'game/effect/EffSkillKnifeLight',
      'game/fx/hit/blade',
      'game/RoleGLDefault',
      'game/RoleDefault',
      'game/effect/DropItem',
    ],
  },
  { from: 1, to: 1, urls: ['game/RuneItem'] },
  {
    from: 2,
    urls: ['game/effect/EffKuangBao', 'game/effect/EffShield', 'game/effect/EffShieldBack', 'game/effect/EffShield3'],
  },
  {
    from: 3,
    urls: [
      'game/effect/EffRecover',
      'game/effect/EffRecoverBack',
      'game/effect/ReviveElf',
      'game/effect/ReviveElf2',
      'game/effect/BulletFire',
      'game/effect/BulletFire2',
      'game/effect/EffThunderbolt',
      'game/effect/EffMabi',
      'game/effect/EffThunderboltBig',
      'game/effect/EffElectricChain',
    ],
  },
];

/**
 * An answer with an empty or missing nickname fails this check and leaves `nickName` as it was.
 */
const userInfoSchema = v.object({ userInfo: v.object({ nickName: v.pipe(v.string(), v.nonEmpty()) }) });

interface GameRecord {
  gameSpeedAdCount: number;
  restGameSpeedTime: number;
  restGameSpeedTimeLevel3: number;
  bOpenGameSpeed: boolean;
  restAutoSkillTime: number;
  autoSkillAdCount: number;
  bOpenAutoSkill: boolean;
  gameSpeedType: GAME_SPEED_TYPE;
  /**
   * Items whose starting amount analytics has already been told, so that each is reported once per
   * record and not at every load.
   */
  statisticedItemIds: string[];
  /**
   * The time of the last feed request that got an answer; 0 means there was none yet.
   */
  lastRequestSubscribeTime: number;
  bObtainReward: boolean;
}

const newRecord = (): GameRecord => ({
  gameSpeedAdCount: 0,
  restGameSpeedTime: 0,
  restGameSpeedTimeLevel3: 0,
  bOpenGameSpeed: false,
  restAutoSkillTime: 0,
  autoSkillAdCount: 0,
  bOpenAutoSkill: false,
  gameSpeedType: GAME_SPEED_TYPE.level1,
  statisticedItemIds: [],
  lastRequestSubscribeTime: 0,
  bObtainReward: false,
});

/** What has no system of its own: the battle's aids, the player's identity, and when a guide may start. */
export class mgrGame extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrGame';

  /** Empty until the host has told it. */
  static nickName = '';
  /**
   * Stays null until the host answers with a usable id; `getUserId` falls back to the channel's
   * uuid until then.
   */
  private static openId: string | null = null;
  private static bUserInfoRequested = false;
  private static saved = newRecord();

  /**
   * Clears only what belongs to a single run. The saved record is replaced by `loadRecord`
   * instead.
   */
  static override init(): void {
    super.init();
    this.nickName = '';
    this.openId = null;
    this.bUserInfoRequested = false;
  }

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
    // Needs the loaded record, since `statisticedItemIds` tells which items to skip.
    this.reportFirstAmounts();
    MsgHandler.registerListeners(this, {
      [BaseMsg.SDK_GET_USER_INFO_MSG_RESULT]: answer => {
        if (succeeded(answer) && v.is(userInfoSchema, answer.data)) this.nickName = answer.data.userInfo.nickName;
      },
      // A login can make an id available that the request at load didn't bring, so it is asked for
      // again while none is known.
      [BaseMsg.SDK_USER_LOGIN_RESULT]: ({ bSuccessful }) => {
        if (bSuccessful && !this.openId) SdkBridgeTavoSDKV7.getChannelUserId();
      },
      [BaseMsg.SDK_GET_CHANNEL_USER_ID_RESULT]: answer => {
        // The first usable id wins and later answers don't change it. An empty text becomes null,
        // which keeps the place open for a later answer.
        if (succeeded(answer)) this.openId ??= textOf(answer.userId) || null;
      },
    });
    // Asked only after the listeners are in place, so that even an immediate answer is heard.
    SdkBridgeTavoSDKV7.getChannelUserId();
  }

  static override loadRecord(): void {
    this.saved = this.readRecord(newRecord());
    // A numeric enum also has its values as keys, so 1, 2 and 3 pass this test, while a stored 7
    // falls back to `level1`.
    if (!(this.saved.gameSpeedType in GAME_SPEED_TYPE)) this.saved.gameSpeedType = GAME_SPEED_TYPE.level1;
  }

  static override saveRecord(): void {
    this.writeRecord(this.saved);
  }

  static getGameSpeedAdCount(): number {
    return this.saved.gameSpeedAdCount;
  }

  static addGameSpeedAdCount(): void {
    this.change({ gameSpeedAdCount: this.saved.gameSpeedAdCount + 1 });
  }

  static getGameSpeedTimeLevel2(): number {
    return this.saved.restGameSpeedTime;
  }

  static setGameSpeedTimeLevel2(seconds: number): void {
    this.change({ restGameSpeedTime: seconds });
  }

  static getGameSpeedTimeLevel3(): number {
    return this.saved.restGameSpeedTimeLevel3;
  }

  static setGameSpeedTimeLevel3(seconds: number): void {
    this.change({ restGameSpeedTimeLevel3: seconds });
  }

  /** Uses up bought time. A battle does so in every frame, so nothing is written before it ends. */
  static useGameSpeedTime(level: GAME_SPEED_TYPE, seconds: number): void {
    // Level 3 has its own store of time; any other level passed in draws on that of level 2.
    const entry = level === GAME_SPEED_TYPE.level3 ? 'restGameSpeedTimeLevel3' : 'restGameSpeedTime';
    // Stops at 0 when a frame is longer than what is left: 0.01 seconds minus 0.016 gives 0. The
    // new value reaches storage with the next save of the record, whichever field causes it.
    this.saved[entry] = Math.max(0, this.saved[entry] - seconds);
  }

  static getGameSpeedType(): GAME_SPEED_TYPE {
    return this.saved.gameSpeedType;
  }

  static setGameSpeedType(type: GAME_SPEED_TYPE): void {
    this.change({ gameSpeedType: type });
  }

  static getRestAutoSkillTime(): number {
    return this.saved.restAutoSkillTime;
  }

  static setRestAutoSkillTime(seconds: number): void {
    this.change({ restAutoSkillTime: seconds });
  }

  /** Like `useGameSpeedTime`. */
  static useAutoSkillTime(seconds: number): void {
    this.saved.restAutoSkillTime = Math.max(0, this.saved.restAutoSkillTime - seconds);
  }

  static getAutoSkillAdCount(): number {
    return this.saved.autoSkillAdCount;
  }

  static addAutoSkillAdCount(): void {
    this.change({ autoSkillAdCount: this.saved.autoSkillAdCount + 1 });
  }

  static isOpenAutoSkill(): boolean {
    return this.saved.bOpenAutoSkill;
  }

  static setOpenAutoSkill(bOpen: boolean): void {
    this.change({ bOpenAutoSkill: bOpen });
  }

  /** The id under which the player stands in the rankings. */
  static getUserId(): string {
    return this.openId ?? ChannelManager.channelInfo.uuid;
  }

  /** Asks the host for the nickname, once in a run. */
  static tryRequestUserInfo(): void {
    // While the rankings are closed the flag stays unset, so a later call can still ask. It is set
    // before the request, so a second call doesn't ask again while the answer is pending.
    if (isRankClosed() || this.bUserInfoRequested) return;
    this.bUserInfoRequested = true;
    SdkBridgeTavoSDKV7.getUserInfoMsg();
  }

  /** Asks a player who doesn't follow the channel's feed to do so, once a day. */
  static tryRequestChannelFeedSubscribe(): void {
    if (!ChannelManager.channelInfo.isSupportChannelFeedSubscribe) return;
    const now = mgrGameTimer.getRealWorldTime();
    // `now` is taken once here and is also what gets stored below, so the day counts from this
    // call and not from the moment the player answers.
    if (Tools.isOneDay(this.saved.lastRequestSubscribeTime, now)) return;

    SdkBridgeTavoSDKV7.checkChannelFeedSubscribeStatus(FEED_SCENE, null, answer => {
      log.log('checkChannelFeedSubscribeStatus', answer);
      // The status is compared as text, so a numeric 0 matches as well as '0'. Leaving here stores
      // no time, so a player who already subscribes, or a failed check, is looked at again on the
      // next call.
      if (!succeeded(answer) || String(answer.status) !== NOT_SUBSCRIBED) return;
      // The time is stored when the host calls back, whatever the answer says, so a refusal also
      // ends the asking for that day.
      SdkBridgeTavoSDKV7.requestChannelFeedSubscribe(FEED_SCENE, null, () =>
        this.change({ lastRequestSubscribeTime: now }),
      );
    });
  }

  static isObtainedSubscribe(): boolean {
    return this.saved.bObtainReward;
  }

  /** Claims the one reward for subscribing, which the caller then hands out. */
  static obtainSubscribe(): boolean {
    if (this.saved.bObtainReward) return false;
    // Saved before the caller hands anything out, so a second claim gets false, even after a
    // restart.
    this.change({ bObtainReward: true });
    return true;
  }

  static isCanTrigerGuide(guideId: number): boolean {
    if (isMaterialMode() || mgrGameStage.isStagePassed(LAST_GUIDED_STAGE)) return false;
    // The guide's own completion blocks it as well as that of its replacements. `LEVEL_UP` can
    // start only while `LEVEL_UP`, 110 and 230 are all uncompleted; a guide without an entry
    // depends on itself alone.
    return ![guideId, ...(GUIDES_REPLACED_BY[guideId] ?? [])].some(id => GuideManager.isGuideCompleted(id));
  }

  static addGamePreLoadRes(stageId: number | null | undefined, queue: TaskManager): void {
    const stage = stageId ?? 0;
    // Both ends are inclusive and a missing `to` means no end. A duel queues 6 prefabs, stage 1
    // queues 6 + 1, stage 2 queues 6 + 4, and stage 3 and beyond 6 + 4 + 10.
    const needed = BATTLE_PREFABS.filter(({ from, to = Infinity }) => from <= stage && stage <= to);
    for (const url of needed.flatMap(({ urls }) => urls)) queue.addPrefab(url);
  }

  /**
   * The way by which setters change the record: it overwrites just the given fields, then writes
   * the whole record, including time used up since the last save.
   */
  private static change(fields: Partial<GameRecord>): void {
    Object.assign(this.saved, fields);
    this.saveRecord();
  }

  /** Analytics only hears of changes, so it is told once what was there before. */
  private static reportFirstAmounts(): void {
    for (const itemId of NEED_STATISTIC_AMOUNT_ITEM_IDS) {
      const amount = mgrItems.getItemAmount(itemId);
      // Items he has none of are not marked, so they are looked at again at the next load.
      if (amount <= 0 || this.saved.statisticedItemIds.includes(itemId)) continue;
      this.saved.statisticedItemIds.push(itemId);
      StatisticalManager.onAddItemAmount(itemId, amount, REASON.FIRST_REPORT);
      // Saved after each report rather than after the loop, so an interruption doesn't cause the
      // items already told to be reported twice.
      this.saveRecord();
    }
  }
}
