/*
 * Maps panel names to functions that build their contexts. Each call makes a new object, so one
 * opening can't change the context of the next. The type ties each context to its own panel and
 * lets panels be left out.
 */
import { GAME_MODE } from '@/config/Const';
import { mgrPVP } from '@/systems/mgrPVP';
import { GuideType, MaskType } from '@/ui/guide/guideTypes';
import type { ContextOf, PanelName } from '@/ui/viewTypes';

/** The panels that the benchmark opens, each with a context that it can show in a game at stage 30. */
export const PANEL_SAMPLES: { [Name in PanelName]?: () => ContextOf<Name> } = {
  // Twenty separate entries of the same item, 2000 in all, rather than one entry with the sum.
  PanelGameSettlement: () => ({
    accumulateDropItems: Array.from({ length: 20 }, () => ({ itemId: '2', amount: 100 })),
    bWin: true,
    gameMode: GAME_MODE.SECRET_REALM,
  }),
  PanelGuide: () => ({
    id: 0,
    stepIndex: 0,
    maskType: MaskType.black_blockAll,
    guideType: GuideType.talk,
    ndoeUrls: [],
    tipContent: '三块符石都找到了！',
  }),
  PanelEnergy: () => ({}),
  PanelEquipmentInfo: () => ({ part: 'WEAPON' }),
  PanelGemstone: () => ({}),
  PanelMain: () => ({}),
  PanelPickerAddItem: () => ({}),
  PanelSetting: () => ({}),
  PanelStartPlot: () => ({}),
  PanelStageDropDetail: () => ({}),
  PanelPet: () => ({}),
  PanelWardrobe: () => ({}),
  PanelWing: () => ({}),
  PanelPvp: () => ({}),
  // The ranking info is read when the function is called, not when this module loads.
  PanelRoleInfo: () => ({
    rankUserItem: { uid: 'a1b2', base64Name: '', score: '1010', rank: '1', batchUserData: mgrPVP.getRankingInfo() },
  }),
  PanelShop: () => ({}),
  PanelPrompt: () => ({ content: '退出将无法获得奖励，是否退出？', btnTexts: ['退出', '继续'], callbacks: [] }),
};
