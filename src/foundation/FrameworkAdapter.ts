import type { Color } from '@/engine/math/Color';
import type { Point } from '@/engine/math/Vec2';
import type { TaskManager } from '@/foundation/tasks/TaskManager';

/** An item id and an amount: the unit of every price and reward. */
export type ItemPair = [itemId: string, amount: number];
export type ItemPairs = readonly Readonly<ItemPair>[];

/** Answering true keeps the prompt open. */
type PromptCallback = (() => unknown) | null;

export interface Prompt {
  /** True from its first moment of closing, whoever closed it. */
  readonly bClosing: boolean;
  close(): void;
}

/** What the hooks make, where its class belongs to a higher floor, which declares it. */
export interface Products extends Record<string, unknown> {}

export interface SafeArea {
  x: number;
  y: number;
  xMax: number;
  yMax: number;
}

/**
 * The framework reaches the inventory, the tips and the save record only through these hooks, so the game can put
 * its own in their place. The two initialisers bind them; until then they are empty.
 */
export class FrameworkAdapter {
  static readonly ITEM_CHANGE_REASON_RECOVER = 1001;
  static readonly ITEM_CHANGE_REASON_CDK = 1002;
  static readonly ITEM_CHANGE_REASON_AD = 1003;
  static readonly ITEM_CHANGE_REASON_FOLLOW = 1004;
  static readonly ITEM_CHANGE_REASON_JUMP_GAME_REWARD = 1005;
  static readonly ITEM_CHANGE_REASON_LINK_SHARE = 1006;
  static readonly ITEM_CHANGE_REASON_SHORTCUT = 1007;
  static readonly ITEM_CHANGE_REASON_VIDEO_RECORDER = 1008;
  static readonly ITEM_CHANGE_REASON_SUBSCRIBE = 1009;
  static readonly ITEM_CHANGE_REASON_LAUNCH_REWARD = 1009;

  static ItemManager_addItemAmount: (itemId: string, amount: number, reason?: number) => void;
  static ItemManager_subItemAmount: (itemId: string, amount: number, reason?: number) => void;
  static ItemManager_getItemAmount: (itemId: string) => number;
  /** Grants the list `count` times and answers what was granted. */
  static ItemManager_addItems: (items: ItemPairs, count: number, reason?: number) => ItemPairs | undefined;
  static ItemManager_subItems: (items: ItemPairs, count: number, reason?: number) => void;
  static ItemManager_openItemBox: (boxId: string) => ItemPairs;
  static ItemManager_openItemBoxs: (boxIds: readonly string[]) => ItemPairs;
  static ItemManager_isBoxContentEnabeld: (content: unknown) => boolean;

  static RecordManager_getData: <Value = unknown>(key: string) => Value | undefined;
  static RecordManager_setData: (key: string, value: unknown) => void;

  static TipManager_showMsgTip: (text: string, startPosition?: Point, color?: Color, strokeColor?: Color) => void;
  static TipManager_alertPrompt: (
    title: string,
    content: string,
    buttonText: string,
    callback?: PromptCallback,
  ) => Prompt | null | undefined;
  static TipManager_alertPrompt2: (
    title: string,
    content: string,
    firstText: string,
    secondText: string,
    firstCallback?: PromptCallback,
    secondCallback?: PromptCallback,
  ) => Prompt | null | undefined;
  static TipManager_alertPrompt3: (
    title: string,
    content: string,
    firstText: string,
    secondText: string,
    thirdText: string,
    firstCallback?: PromptCallback,
    secondCallback?: PromptCallback,
    thirdCallback?: PromptCallback,
  ) => void;
  static TipManager_showPicker: (
    title: string,
    conf: readonly string[],
    callback?: (index: number, name: string) => void,
    bKeepOpen?: boolean,
  ) => void;

  static GuideManager_hasGuideRunning: () => boolean;
  static Guide_new: (guideId: number) => Products['guide'];
  static TaskManager_new: () => TaskManager;
  /** Title, content and the two buttons' texts; the channel manager has its own for those left out. */
  static ChannelManager_getExitGamePromptTexts: () => string[];
  static PanelBase_isShadowEnabled: (panel: object) => boolean;
  static getSafeAreaRect: () => SafeArea;

  /** How often an ad event may still be watched. */
  static AdManager_getRemainCount: (adEventId: string) => number;
  static AdManager_reduceRemainCount: (adEventId: string) => void;
  /** How many rewards may be granted without showing their ad. */
  static AdManager_getSkipCount: () => number;
  static AdManager_reduceSkipCount: () => void;

  static init(): void {}

  /** Does nothing: the item hooks already show what they grant. */
  static TipManager_addGotItemTip(_itemId: string, _amount: number): void {}

  /** Does nothing, for the same reason. */
  static TipManager_addGotItemTips(_items?: ItemPairs): void {}
}
