// The page's side of the service test: a player who waits for the network, and tells what he sees.
import { ITEM_ID } from '@/config/Const';
import { screen } from '@/engine/screen';
import { CustomPvpOpponentItem } from '@/screens/modes/arena/CustomPvpOpponentItem';
import { mgrGame } from '@/systems/mgrGame';
import { mgrItems } from '@/systems/mgrItems';
import { mgrPVP } from '@/systems/mgrPVP';
import { mgrRole } from '@/systems/mgrRole';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import { isShown, objectsAt, reach, textsOf } from '../../../tools/headless/findObjects';
import { growToMidGame } from '../../../tools/shot/midGame';
import { step } from '../../../tools/shot/scene';

const ARENA_COIN = '31';
const BEAT_SECONDS = 0.1;

/**
 * Requests still on their way. Each entry settles with the fetch it follows, and for an `/api/`
 * address not before the whole body has come.
 */
const requests = new Set<Promise<unknown>>();
const plainFetch = globalThis.fetch.bind(globalThis);

// The stepped clock outruns any network, so it rests while a request is on its way.
globalThis.fetch = (...parts) => {
  const response = plainFetch(...parts);
  // The body is read from a clone, because a body can be read once and the game needs its own. A
  // failed fetch counts as answered here, while the game still gets the failure through the
  // `response` it is given.
  const answered = response.then(
    answer => (`${parts[0]}`.includes('/api/') ? answer.clone().text() : ''),
    () => '',
  );
  requests.add(answered);
  answered.finally(() => requests.delete(answered));
  return response;
};

/**
 * After the requests settle, a zero timeout gives the game's own handlers a turn. They may send a
 * further request, so the set is looked at again before the clock moves.
 */
async function beat(): Promise<void> {
  do {
    await Promise.allSettled(requests);
    await new Promise(resolve => setTimeout(resolve));
  } while (requests.size > 0);
  await step(BEAT_SECONDS);
}

/**
 * Counts game seconds, not real ones. Adding 0.1 ten times gives 0.9999999999999999, so `wait(1)`
 * makes eleven beats, while `wait(0.6)` makes six.
 */
export async function wait(seconds: number): Promise<void> {
  for (let waited = 0; waited < seconds; waited += BEAT_SECONDS) await beat();
}

async function until(isDone: () => unknown): Promise<void> {
  for (let waited = 0; !isDone(); waited += BEAT_SECONDS) {
    // The limit is in game seconds too, so a slow answer uses up none of it.
    if (waited > 90) throw new Error(`Waited in vain, with ${panels()} open and these texts: ${textsOf()}`);
    await beat();
  }
}

export const panels = () => ViewManager.getPanels().map(panel => panel.viewName);

export const waitForText = (text: string) => until(() => textsOf().includes(text));

export async function waitFor(path: string): Promise<void> {
  await until(() => objectsAt(path).some(isShown));
  await wait(0.6);
}

export async function finishLoading(): Promise<void> {
  // Without this first wait, the second could pass before the loading panel had opened at all. The
  // announcement is closed anew on each beat, as it may come up at any time in between.
  await until(() => ViewManager.getPanelByViewName('PanelLoading'));
  GuideManager.disableGuide();
  await until(() => {
    ViewManager.closePanel('PanelAnnounceMent', true);
    return !ViewManager.isPanelOpening('PanelLoading');
  });
}

/** Makes a player of the second week, with that many points of attack on top. */
export async function grow(attack: number): Promise<void> {
  ViewManager.closeAllPanels(true);
  growToMidGame();
  const { attributes } = mgrRole.getRoleData();
  attributes.ATTACK = (attributes.ATTACK ?? 0) + attack;
  mgrRole.saveRecord();
  mgrItems.addItemAmount(ITEM_ID.PVP_CHALLENGE_ITEM, 1);
  do {
    ViewManager.closeAllPanels(true);
    await wait(1);
  } while (panels().length > 0);
}

/**
 * The parameter's spelling is also the key that the panel is handed, so the two can't be renamed
 * apart.
 */
export function openMain(mianPage: 'CAMP' | 'ROLE'): void {
  ViewManager.closeAllPanels(true);
  ViewManager.openPanel('PanelMain', { mianPage });
}

/** The middle of an object, in the window's pixels. */
export function spotOf(path: string): { x: number; y: number } {
  const { x, y } = reach(path);
  const ratio = (screen.scale * innerWidth) / screen.frameSize.width;
  return { x: x * ratio, y: y * ratio };
}

export const texts = (path: string) => textsOf(path);

/**
 * A row of another kind gives null and keeps its place, because the test uses an index in this
 * list as the row's number in a path.
 */
export const opponents = () =>
  objectsAt('CustomPvpOpponentItem').map(row => (row instanceof CustomPvpOpponentItem ? row.rankInfo?.uid : null));

export const player = () => ({
  uid: mgrGame.getUserId(),
  arenaCoins: mgrItems.getItemAmount(ARENA_COIN),
  snapshot: mgrPVP.getRankingInfo(),
});
