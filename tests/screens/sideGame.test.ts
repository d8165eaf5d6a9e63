/*
 * Plays the side game from its entrance to its results and checks that it leaves the rest of the
 * game in order. Tests enter it through the ad button, through `enter`, or through the two doors,
 * and then drive it by touches and by stepping the clock. The match is reached through
 * `StageGame.instance`, while `StageConfig.joystick` and `mgrSecondaryGame` hold state outside the
 * match. For that reason several tests leave one match and look at what the next one, or a battle,
 * finds there.
 */
import { expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { AudioSource } from '@/engine/audio/AudioSource';
import { director } from '@/engine/director';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { input } from '@/engine/input/input';
import { MANIFEST_FILE } from '@/engine/resources/resources';
import { scheduler } from '@/engine/scheduler';
import { MESSAGE } from '@/foundation/MESSAGE';
import { MsgHandler } from '@/foundation/MsgHandler';
import { mgrSound } from '@/foundation/mgrSound';
import { rewardedAds } from '@/host/rewardedAds';
import { StageGame } from '@/sidegame/arena/StageGame';
import { mgrSecondaryGame } from '@/sidegame/mgrSecondaryGame';
import { StageConfig } from '@/sidegame/StageConfig';
import { enterSideGame, leaveSideGame } from '@/sidegame/screens/doors';
import { mgrItems } from '@/systems/mgrItems';
import { UiImage } from '@/toolkit/objects/UiImage';
import { mgrTip } from '@/ui/tips/mgrTip';
import { OPENERS } from '../../tools/battle/openBattle';
import { openMelee } from '../../tools/battle/openMelee';
import { enterBattle } from '../../tools/battle/playBattle';
import { playMatch, playMelee } from '../../tools/battle/playMelee';
import { reach } from '../../tools/headless/findObjects';
import type { Game } from '../../tools/headless/Game';
import { startGame } from '../../tools/headless/startGame';

const enter = (game: Game) => openMelee(isDone => game.until(isDone));

test.each(['ROLE', 'STAGE'] as const)('from the page %s, a watched ad leads into a match and back', async mianPage => {
  // The first ad fails and the second is watched to its end. Further ads would fail, as the
  // emptied list falls back to `false`.
  const ads = [false, true];
  const game = await startGame({ host: [rewardedAds(end => end(ads.shift() ?? false))] });
  await game.open('PanelMain', { mianPage });
  const coins = mgrItems.getItemAmount(ITEM_ID.COIN);
  await game.tap('CC_buttonGame01');
  await game.tap('CC_buttonAdStart');
  await game.until(() => game.texts().includes('触发广告失败'));
  game.step(2);
  await game.tap('CC_buttonAdStart');
  await game.until(() => StageGame.instance?.isGameBegin);
  expect(game.texts('PanelSecondaryGame')).toEqual(expect.arrayContaining(['180秒', '当前存活玩家：10/10']));
  // 180 − 3.5 is 176.5, and the label still shows 177.
  game.step(3.5);
  expect(game.panels).toEqual(['PanelSecondaryGame']);
  expect(game.texts()).toContain('177秒');
  expect(mgrSound.getPlayingMusicSoundId()).toBe('game01_bgm');

  await game.tap('CC_buttonBack');
  expect([game.panels, director.scene.name]).toEqual([['PanelMain', 'PanelGetItemDialog'], 'SceneEmpty']);
  // Leaving has to clear the seconds and the heroes, which live in the manager and so outlast the
  // match.
  expect([mgrSecondaryGame.gameSecond, mgrSecondaryGame.getHeroInfoArr()]).toEqual([0, []]);
  expect(mgrItems.getItemAmount(ITEM_ID.COIN)).toBe(coins + 200);
  // A battle afterwards shows that the side game has handed the scene back in a usable state.
  await enterBattle(game, () => OPENERS.main(1));
  game.step(3);
  expect(game.errors).toEqual([]);
});

test('an ad that ends in a battle pays its coins and lets the battle go on', async () => {
  // Holds the callbacks back, so that the ad is still running when the battle begins and ends at a
  // moment the test picks.
  const ends: ((bWatched: boolean) => void)[] = [];
  const game = await startGame({ host: [rewardedAds(end => ends.push(end))] });
  await game.open('PanelMain');
  await game.tap('CC_buttonGame01');
  await game.tap('CC_buttonAdStart');
  await enterBattle(game, () => OPENERS.main(1));
  // Read inside the battle, so that what entering may cost or bring is not mixed up with the 200
  // coins of the ad.
  const coins = mgrItems.getItemAmount(ITEM_ID.COIN);
  ends.pop()?.(true);
  game.step(2);
  expect(game.panels).toContain('PanelGame');
  expect(mgrItems.getItemAmount(ITEM_ID.COIN)).toBe(coins + 200);
});

test('the stick rests where the finger left it, and in another window in its first place', async () => {
  const game = await startGame({ frameSize: { width: 960, height: 1280 } });
  await enter(game);
  game.step(0.5);
  const stick = game.find('CC_bar_center');
  // The height is taken from the lower edge, since the window's height changes from 1280 to 1600
  // and the stick keeps its distance from below.
  const first = [stick.x, 1280 - stick.y];
  await game.tapAt({ x: 900, y: 200 });
  expect([stick.x, stick.y]).toEqual([900, 200]);
  game.resize(720, 1600);
  expect([stick.x, 1600 - stick.y]).toEqual(first);

  game.resize(960, 1280);
  // Here the window changes while the finger is down. Lifting it afterwards must not leave the
  // stick at a place that belonged to the old window.
  game.world.touch('start', { x: 900, y: 700 }, 1);
  game.resize(720, 1600);
  game.world.touch('end', { x: 700, y: 700 }, 1);
  expect([stick.x, 1600 - stick.y]).toEqual(first);
});

test('a second finger uses a skill while the first steers, and a match left so lets the next start still', async () => {
  const game = await startGame();
  const arena = await enter(game);
  game.step(0.5);
  game.world.touch('start', { x: 200, y: 300 }, 1);
  // Touching alone does not steer; the stick works from the first move on.
  expect(StageConfig.joystick.work).toBe(false);
  // From 300 to 253 are 47 units towards smaller y, which gives the direction (0, −1) and about
  // half the full speed.
  game.world.touch('move', { x: 200, y: 253 }, 1);
  expect(StageConfig.joystick).toEqual({ work: true, x: expect.closeTo(0), y: -1, speed: expect.closeTo(0.5) });

  await game.tap('CC_buttonSprint');
  expect([arena.getPlayerHero().speedUpRatio, StageConfig.joystick.work]).toEqual([1.8, true]);
  game.step(2.5);
  // This tap falls into the cooldown. The mask at about 0.75 after 2.5 seconds shows that the tap
  // has not started the cooldown afresh.
  await game.tap('CC_buttonSprint');
  const mask = game.find('CC_buttonSprint/cdMask');
  expect(mask instanceof UiImage && mask.fillAmount).toBeCloseTo(0.75, 1);

  // The steering finger is not lifted before leaving. Were its direction kept in the shared
  // joystick, the next hero would drift away from y = 0 within the second that follows.
  await game.tapAt(reach('CC_buttonBack'));
  const next = await enter(game);
  game.step(1);
  expect([next === arena, next.getPlayerHero().node.y]).toEqual([false, 0]);
  expect(game.errors).toEqual([]);
});

test('an ad that ends while one match is being left leads into the next', async () => {
  const game = await startGame();
  const left = await enter(game);
  leaveSideGame();
  // Follows without a pause, so the new match is asked for while the old one is still being taken
  // down.
  enterSideGame();
  // The old match has to be gone first, or its own `isGameBegin` could end the wait too early.
  await game.until(() => !left.isValid && StageGame.instance?.isGameBegin);
  expect([game.panels, game.errors]).toEqual([['PanelSecondaryGame'], []]);
});

test('the match waits behind a prompt, even one that came while the square was loading', async () => {
  const game = await startGame();
  // Not awaited, so that the prompt arrives in the middle of loading.
  const entering = enter(game);
  mgrTip.alertPrompt('', '', '好');
  await entering;
  await game.rest();
  game.step(2);
  const waited = mgrSecondaryGame.gameSecond;
  game.step(3);
  expect(mgrSecondaryGame.gameSecond).toBe(waited);
  await game.tap('cc_button1');
  game.step(3);
  expect(mgrSecondaryGame.gameSecond).toBeGreaterThan(waited);
});

test('a rival who fails to load is not counted, and the others are enough to win', async () => {
  // Renames one rival's entry in the manifest, so that its prefab cannot be found by its path.
  // Other files are read as they were built.
  const manifest = new TextDecoder().decode(readBuiltFile(MANIFEST_FILE)).replace('"prefab/hero/rival-frog"', '"lost"');
  const readFile = (file: string) =>
    file === MANIFEST_FILE ? new TextEncoder().encode(manifest) : readBuiltFile(file);
  const game = await startGame({ readFile });
  const arena = await enter(game);
  game.step(1.1);
  expect(game.texts()).toContain('当前存活玩家：9/10');
  // Strikes down the rivals that did arrive, in the player's name. The results then list nine,
  // matching the 9/10 shown before.
  for (const rival of arena.enemyNodeArr) rival.hurt(999, arena.getPlayerHero());
  game.step(2);
  const { bWin, dataArr } = game.panel('PanelSecondaryGameResultRank').context;
  expect([bWin, dataArr.length]).toEqual([true, 9]);
});

test('the match is not won while rivals are still loading', async () => {
  const game = await startGame();
  let arrivedRivals: number | undefined;
  // Reports a rival's death at the moment the scene starts, when the list of rivals is still
  // empty. A check that merely finds no rival alive would take this for a victory.
  director.once('after-scene-launch', scene => {
    arrivedRivals = StageGame.instance?.enemyNodeArr.length;
    MsgHandler.sendMsg(MESSAGE.GAME_ENEMY_HERO_DEAD, scene);
  });
  const arena = await enter(game);
  expect([arrivedRivals, arena.isGameOver]).toEqual([0, false]);
});

// Both matches of a seed differ in `auto` alone, so the outcome hangs on how the player behaves
// and not on luck.
test.each([1, 2, 7])('with seed %i, a player who gathers wins and one who stands still does not', async seed => {
  expect((await playMelee({ seed })).win).toBe(true);
  expect((await playMelee({ seed, auto: true })).win).toBe(false);
});

test('ten matches in a row leave no node, timer or listener behind', async () => {
  const game = await startGame({ seed: 3 });
  const voices: number[] = [];
  // Plays a match, leaves by the given button and waits three seconds for things to wind down
  // before counting. Sound nodes are counted apart, because their number may grow from match to
  // match.
  const census = async (exit: string) => {
    await playMatch(game, true);
    await game.tap(exit);
    game.step(3);
    let nodes = 0;
    let voiceCount = 0;
    director.scene.walk(node => (node.getComponent(AudioSource) ? voiceCount++ : nodes++));
    voices.push(voiceCount);
    return {
      nodes,
      updates: Reflect.get(scheduler, 'updating').size,
      timers: Reflect.get(game.world.clock, 'timers').size,
      listeners: Reflect.get(MsgHandler, 'globalHandlers').size,
      hearsKeys: input.hasListener('key-up'),
    };
  };
  // The measure is taken after the first match, not before it, so that what is loaded once and
  // kept does not pass for a leak. This match is left by another button than the nine that follow.
  const first = await census('CC_buttonClose');
  for (let match = 1; match < 10; match++) expect(await census('CC_buttonOk')).toEqual(first);
  // Voices are pooled: there are as many as the loudest moment of any match needed.
  expect(voices.at(-1)).toBeLessThan(2 * voices[0]);
  expect(game.errors).toEqual([]);
}, 60_000);
