/*
 * Brings the main screen into a known state for other tests, by rewriting which unlocks were
 * announced and by waiting for a page's resources.
 */
import { type MAIN_PAGE, PLAY_METHOD } from '@/config/kinds';
import { Storage } from '@/foundation/Storage';
import { mgrPlayMethod } from '@/systems/mgrPlayMethod';
import type { Game } from '../../tools/headless/Game';

/** Every unlock counts as announced, but for one. */
export function seeUnlocks(unseen?: PLAY_METHOD): void {
  const playedUnlockPlayMethodIds = Object.values(PLAY_METHOD).filter(method => method !== unseen);
  // Has to be stored before `loadRecord`, which takes the announcements from there.
  Storage.setData(mgrPlayMethod.RECORD_KEY, { playedUnlockPlayMethodIds });
  mgrPlayMethod.loadRecord();
}

export async function openPage(game: Game, mianPage: MAIN_PAGE): Promise<void> {
  const main = await game.open('PanelMain', { mianPage });
  await game.until(() => main.pages.get(mianPage)?.isResourceLoaded());
}
