import { GAME_MODE } from '@/config/Const';
import { PLAY_METHOD } from '@/config/kinds';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrPVP } from '@/systems/mgrPVP';
import type { Game } from '../../tools/headless/Game';
import { clearScreen } from './publisher';

export type Screen = (game: Game) => Promise<unknown>;

const NO_DROPS = { accumulateDropItems: [], bWin: true };

/** Every screen that holds a slot or an entry of the host. */
export const SCREENS = {
  hero: game => game.open('PanelMain', { mianPage: 'ROLE' }),
  stages: game => game.open('PanelMain', { mianPage: 'STAGE' }),
  camp: game => game.open('PanelMain', { mianPage: 'CAMP' }),
  shop: game => game.open('PanelShop'),
  settings: game => game.open('PanelSetting'),
  news: game => game.open('PanelAnnounceMent'),
  energy: game => game.open('PanelEnergy'),
  melee: game => game.open('PanelPreSecondaryGame'),
  loot: game => game.open('PanelGameBag', { ...NO_DROPS, fOnExit() {}, fOnContinue() {} }),
  result: game => game.open('PanelGameSettlement', { ...NO_DROPS, gameMode: GAME_MODE.MAIN }),
  duel: game =>
    game.open('PanelPvpSettlement', { ...NO_DROPS, oppoRankUserItem: mgrPVP.randomOneRankItemByRankId(20) }),
  battle: game => {
    mgrGameStage.startStage();
    return game.until(() => game.isShown('PanelGame/CC_buttonBag'));
  },
} satisfies Record<string, Screen>;

/** A player who has the camp, and no news of an unlock ahead of him. */
export const VETERAN = {
  stage: 6,
  record: { mgrPlayMethod: { playedUnlockPlayMethodIds: Object.values(PLAY_METHOD) } },
};

/** Opens the screen alone, and gives its slots the time to fill. */
export async function visit(game: Game, screen: Screen): Promise<void> {
  await clearScreen(game);
  await screen(game);
  game.step(0.6);
}
