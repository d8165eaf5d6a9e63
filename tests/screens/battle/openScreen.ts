/*
 * Brings a headless game to the point where a battle can be examined. startPlayer comes first and
 * hands over the game; openTraining, or a stage that the test starts itself, then leads to
 * battleOn, which waits for the battle and returns its parts.
 */
import { GAME_MODE } from '@/config/Const';
import type { StageMapJson } from '@/config/maps/StageMapJson';
import { rewardedAds } from '@/host/rewardedAds';
import { mgrTreasure } from '@/systems/mgrTreasure';
import { BattleLoader } from '@/systems/rules/BattleLoader';
import type { Game } from '../../../tools/headless/Game';
import { type GameOptions, startGame } from '../../../tools/headless/startGame';
import { present } from '../../systems/startManagers';

const RUNES = ['treasure_attack1', 'treasure_defence1', 'treasure_hp1'];

/** A game whose player wears that many runes, and watches his ads while `ads.bWatched` says so. */
export async function startPlayer({ runes = 3, ...options }: GameOptions & { runes?: number } = {}) {
  const ads = { bWatched: true };
  // The options are spread last, so a caller's stage or host replaces the default. The ad reads
  // bWatched when it ends, so a test may still change it after the start.
  const game = await startGame({ stage: 5, host: [rewardedAds(end => end(ads.bWatched))], ...options });
  for (const [index, runeId] of RUNES.slice(0, runes).entries()) {
    mgrTreasure.addTreasure(runeId);
    mgrTreasure.wearTreasure(runeId, index + 1);
  }
  return { game, ads };
}

/** The training ground, where nothing happens unless a test does it. */
export async function openTraining(game: Game) {
  const maps: StageMapJson[] = [];
  BattleLoader.load({ mapUrl: 'cfg/stages/MapTest', stageId: 5 }, map => maps.push(map));
  await game.until(() => maps[0]);
  await game.open('PanelGame', { stageMapJson: maps[0], stageId: 1, gameMode: GAME_MODE.TRAINING });
  return battleOn(game);
}

export async function battleOn(game: Game) {
  // The panel can be there before its hero has been built, so the hero's resNode is awaited before
  // anything is read from the panel.
  await game.until(() => game.panels.includes('PanelGame') && game.panel('PanelGame').gameController?.role?.resNode);
  const panel = game.panel('PanelGame');
  const battle = present(panel.gameController);
  return { panel, battle, hero: present(battle.role), marks: panel.getMarks() };
}
