// Unlocks, tutorial, tasks and gifts.
import type { ItemPair } from '../Const';
import type { PLAY_METHOD } from '../kinds';

export interface PlayMethodRow {
  id: PLAY_METHOD;
  name: string;
  unlockCondition: string;
  unlockDesc: string;
  icon: string;
  nameIcon: string;
  desc: string;
  /** The member of the main screen to which the icon flies. */
  target:
    | 'imageRole'
    | 'imageRune'
    | 'imageCamp'
    | 'imageRelic'
    | 'imageFight'
    | 'nodeGemstoneFlyPos'
    | 'nodePetFlyPos';
}

/** One step of a guide. `desc`, `endOf`, `bRepeat`, `startAlus` and `condition` count in the first step only. */
export interface GuideRow {
  id: number;
  step: number;
  desc: string;
  /** The guide that this one ends, for those who have left it half-way. Both are completed together. */
  endOf?: number;
  bRepeat: boolean;
  startAlus?: string[];
  condition: string;
  startEvents: string[];
  completeEvents: string[];
  cancelEvents: string[];
  maskType: number;
  guideType: number;
  nodeUrls: string[];
  cameraUrl: string;
  nodeAreaExt: number[];
  nodeAreaOffset: number[];
  /** A message key and its optional payload. */
  startMsg: string[];
  endMsg: string[];
  tipContent: string;
  tipOffset: number[];
  tipDir: string;
  statistics?: number;
  statisticsNext?: number;
  bManualMarkComplete: boolean;
  guideLayer: number;
  soundUrl: string;
  /** View addresses of what the tip speaks of. */
  aboutUrls?: string[];
  /** Seconds for which the player sees what has just happened, before the overlay shows. */
  delay?: number;
  /** Seconds after which the step completes by itself. */
  duration?: number;
}

export interface BaseTaskRow {
  id: string;
  exeMsg: string;
  param: string;
  symbol:
    | 'NONE'
    | 'LESS'
    | 'LESSEQUAL'
    | 'GREATOR'
    | 'GREATOREQUAL'
    | 'EQUAL'
    | 'ACCUMULATE'
    | 'CONTINUE_ACCUMULATE'
    | 'DAY_CONTINUE';
  exeValue: number;
  bDefaultUnlock: boolean;
}

export interface LogicTaskRow {
  id: string;
  name: string;
  desc: string;
  seriesId: string;
  seriesName: string;
  finishBaseTaskId: string;
  nextIds: string[];
  rewardItems: ItemPair[];
  statisId?: number;
}

export interface PostboxCustomRow {
  id: string;
  condition: string;
}

export interface InviteRewardRow {
  id: number;
  desc: string;
  goldNum: number;
  baseTaskId: string;
  statisId: number;
}

export interface WeixinLoginRewardRow {
  /** The count of start days that unlocks the row. */
  id: number;
  title: string;
  reward: ItemPair;
}

export interface AnnouncementRow {
  desc: string;
  fontSize: number;
  /** The width of the outline. */
  storke: number;
}

export interface ProgressTables {
  play_method_db: PlayMethodRow;
  guide_db: GuideRow;
  base_task_db: BaseTaskRow;
  logic_task_db: LogicTaskRow;
  postbox_custom_db: PostboxCustomRow;
  invite_reward_db: InviteRewardRow;
  weixin_login_reward_db: WeixinLoginRewardRow;
  announcement_db: AnnouncementRow;
}
