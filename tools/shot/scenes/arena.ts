/*
 * Puts the arena, the panels reached from it and the shop on screen, each under the name of its
 * scene. Most scenes first install a host with a sample ranking board, wait for the rankings to
 * open, and then tap through the arena, end a duel or open the shop. 'PanelPvp-new' goes straight
 * to the panel without such a board.
 */
import { ITEM_ID } from '@/config/Const';
import { CopManager } from '@/config/CopManager';
import { Panels } from '@/config/Panels';
import { PVP_RANK_ID } from '@/contract/rankings';
import { world } from '@/engine/world';
import { Host } from '@/host/Host';
import { WebHost } from '@/platform/bridge/WebHost';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRank } from '@/systems/mgrRank';
import { mgrShop } from '@/systems/mgrShop';
import { ViewManager } from '@/ui/ViewManager';
import { sampleBoard, sampleEntry } from '../sampleBoard';
import { type Scene, step, tap, until } from '../scene';

/** The leader has the growth of the pictured record, so that his card is full. */
function entry(rank: number) {
  const { clothingIds: _clothes, wingId: _wing, power: _power, ...growth } = mgrPVP.getRankingInfo();
  // The score falls by 30 a rank and is kept as text: rank 1 has 2140, rank 12 has 1810 and rank
  // 18 has 1630.
  return { ...sampleEntry(rank, rank === 1 ? growth : {}), score: `${2170 - 30 * rank}` };
}

async function openRankings(): Promise<void> {
  const entries = () => Array.from({ length: 18 }, (_, index) => entry(index + 1));
  const { middleware } = WebHost;
  new Host(middleware, [sampleBoard(entries, () => entry(12))]).install();
  middleware.initTavosdk();
  // The switch is read again until it is off, so no scene goes on while the rankings still count
  // as closed.
  await until(() => !CopManager.getBooleanValue('b_close_rank'));
}

async function openArena(): Promise<void> {
  await openRankings();
  mgrItems.addItemAmount(ITEM_ID.PVP_CHALLENGE_ITEM, -1);
  // The panel opens in the callback of the request, so the step below gives it time to appear
  // before a scene taps on it.
  mgrRank.requestCompletedRankInfos(PVP_RANK_ID, () => ViewManager.openPanel(Panels.PanelPvp));
  await step(1);
}

const inArena =
  (...targets: string[]) =>
  async () => {
    await openArena();
    for (const target of targets) await tap(target);
  };

const duelEnds = (bWin: boolean) => async () => {
  await openArena();
  mgrPVP.endGamePVP(bWin, mgrPVP.getRankList()[1]);
};

const shop = (shopCategory: 'DAILY' | 'PVP', soldOut: string) => async () => {
  await openRankings();
  mgrShop.getShopData(soldOut).buyCount = 2;
  // The clock value is divided by 1000 before it is stored as the last purchase.
  mgrShop.getShopData('gift_shop7').lastBuyTime = world.clock.now() / 1000;
  ViewManager.openPanel(Panels.PanelShop, { shopCategory });
};

export default {
  PanelPvp: openArena,
  'PanelPvp-new': () => ViewManager.openPanel(Panels.PanelPvp),
  PanelPvpOpponentList: inArena('CC_buttonChallenge'),
  PanelPvpSeasonReward: inArena('CC_buttonRankReward'),
  PanelPvpSettlement: duelEnds(true),
  'PanelPvpSettlement-lost': duelEnds(false),
  PanelRoleInfo: inArena('CC_buttonRank1Preview'),
  'PanelRoleInfo-relic': inArena('CC_buttonRank1Preview', 'CC_buttonMenuRelic'),
  'PanelRoleInfo-gemstone': inArena('CC_buttonRank1Preview', 'CC_buttonMenuGemstone'),
  PanelShop: shop('DAILY', 'gift_shop9'),
  'PanelShop-pvp': shop('PVP', 'pvp_shop6'),
} satisfies Record<string, Scene>;
