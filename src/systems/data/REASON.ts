/** Why the game changed an amount. They are texts, which sets them apart from the framework's numbers for analytics. */
export const REASON = {
  REFILL: '2001',
  MORE_GAMES: '2002',
  QUEST: '2003',
  STAGE_DROP: '2004',
  REALM_DROP: '2005',
  ONE_BOX: '2006',
  TEN_BOXES: '2007',
  RANK_REWARD: '2008',
  SHOP_PRICE: '2009',
  SHOP_GOODS: '2010',
  SHOP_AD_GOODS: '2011',
  LAUNCH_REWARD: '2012',
  INVITE_REWARD: '2013',
  DOUBLE_REWARD: '2014',
  FIRST_REPORT: '2015',
} as const;
