/** Why an amount changed: 1001 and up for the framework, 2001 and up for the game. */
export const ITEM_CHANGE_REASON = {
  恢复: 1001,
  CDK: 1002,
  广告: 1003,
  关注官号奖励: 1004,
  激励互推奖励: 1005,
  链接分享奖励: 1006,
  添加桌面: 1007,
  录屏分享: 1008,
  订阅: 1009,
  物品恢复: 2001,
  抖音更多游戏: 2002,
  关卡宝箱: 2003,
  关卡结算: 2004,
  秘境掉落: 2005,
  开启宝箱单次: 2006,
  开启宝箱十连: 2007,
  排行榜结算奖励: 2008,
  商店购买消耗: 2009,
  商店购买所得: 2010,
  商店视频购买所得: 2011,
  启动有奖: 2012,
  邀请有礼: 2013,
  结算双倍奖励: 2014,
  进游戏首次统计: 2015,
} as const;

/** The first event id of each family of statistics. */
export const STATISTICAL_SID = {
  面板时长统计: 31001,
  新手引导步骤统计: 40001,
  关卡统计: 50001,
  时装解锁: 70001,
  商品购买: 71001,
} as const;

/** The items whose changes analytics hears of. */
export const NEED_STATISTIC_AMOUNT_ITEM_IDS: readonly string[] = ['2', '31'];
