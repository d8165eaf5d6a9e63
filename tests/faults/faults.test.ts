import { describe, expect, test } from 'vitest';
import { ITEM_ID } from '@/config/Const';
import { seededRandom } from '@/engine/math/random';
import { screen } from '@/engine/screen';
import { enterSideGame } from '@/sidegame/screens/doors';
import { mgrGameStage } from '@/systems/mgrGameStage';
import { mgrItems } from '@/systems/mgrItems';
import { ViewManager } from '@/ui/ViewManager';
import { reach } from '../../tools/headless/findObjects';
import type { Game } from '../../tools/headless/Game';
import { prepareGame, startGame } from '../../tools/headless/startGame';
import { Diary } from '../../tools/play/Diary';
import { Phone } from '../../tools/play/Phone';
import { Player } from '../../tools/play/Player';
import { openPage, seeUnlocks } from '../screens/mainPages';
import { sees } from '../screens/taps';
import { Ring } from '../sidegame/Ring';
import { belongings } from './belongings';
import { Network } from './Network';

const LONGEST_PLAY_SECONDS = 400;

/** A new player goes through that many battles. When the game stops with a message, he loads it anew. */
async function play(phone: Phone, battles: number, afterMove = async () => {}): Promise<void> {
  const diary = new Diary(phone);
  const player = new Player();
  let hasStopped = false;
  const showStop = () => {
    hasStopped = true;
  };
  Object.assign(phone.game.world, { page: { showStop } });

  while (diary.battles.length < battles) {
    expect(phone.seconds, `No way on from ${phone.game.panels}`).toBeLessThan(LONGEST_PLAY_SECONDS);
    phone.feel(player.nextGesture());
    await afterMove();
    await phone.run(0.8);
    if (!hasStopped) continue;
    hasStopped = false;
    await phone.reload();
  }
}

async function openMainScreen(): Promise<Game> {
  const game = await startGame({ stage: 30 });
  seeUnlocks();
  await openPage(game, 'ROLE');
  return game;
}

describe('a file that is lost once', () => {
  test.each([
    ['the loading screen', /^fgui-load\./],
    ['the shared widgets', /^fgui-base\./],
    ['the story', /^fgui-juqing\./],
    ['the map, the battle screen and the chest', /^(cfg-stages-Map1|fgui-game|skeletons-chest)\./],
    ['the result and the stage page', /^fgui-(gameSettlement|stage)\./],
  ])('leaves a way on when it is of %s', async (_, files) => {
    const phone = await Phone.switchOn(1);
    const network = new Network(phone.game.world);
    network.losesOnce = files;
    await phone.reload();
    await play(phone, 2);
    expect(network.lost.size).toBeGreaterThan(0);
    expect(phone.game.errors.filter(text => /TypeError|not found/.test(text))).toEqual([]);
  });

  test('is told to the player, whose next tap opens the panel', async () => {
    const game = await openMainScreen();
    new Network(game.world).losesOnce = /^fgui-setting\..*json/;
    await game.tap('CC_buttonSetting');
    await sees(game, '加载失败，请重试');
    await game.tap('CC_buttonSetting');
    expect(game.panels).toEqual(['PanelMain', 'PanelSetting']);
  });
});

describe('on a slow line', () => {
  test.each([
    ['with', false],
    ['without', true],
  ])('the screen is never empty between the loading screen and the first battle, %s the story', async (_, isCut) => {
    const game = prepareGame({ newPlayer: true, switches: { b_close_start_plot: isCut } });
    new Network(game.world).delaySeconds = 1;
    await game.launch();
    await game.until(() => game.texts().length > 0);
    await game.until(() => {
      expect(ViewManager.getPanels().some(panel => panel.isResourceLoaded())).toBe(true);
      return game.isShown('PanelGame/CC_buttonBag');
    }, 120);
  });

  test('a battle that still loads is given up for the side game', async () => {
    const game = await openMainScreen();
    new Network(game.world).delaySeconds = 1;
    mgrGameStage.startStage();
    enterSideGame();
    await game.until(() => game.panels.includes('PanelSecondaryGame'));
    const start = game.world.clock.elapsed();
    await game.until(() => game.world.clock.elapsed() > start + 10_000);
    expect(game.panels).toEqual(['PanelSecondaryGame']);
  });

  test('a second tap does not open a panel twice', async () => {
    const game = await openMainScreen();
    new Network(game.world).delaySeconds = 1;
    const button = reach('CC_buttonSetting');
    game.touch(button);
    game.step(0.5);
    game.touch(button);
    await game.rest();
    expect(game.panels).toEqual(['PanelMain', 'PanelSetting']);
  });

  test('a panel opens also when another of its package, closed meanwhile, takes that along', async () => {
    const game = await openMainScreen();
    new Network(game.world).delaySeconds = 1;
    ViewManager.openPanel('PanelSetting')?.close(true);
    await game.open('PanelSetting');
    expect([game.panels, game.errors]).toEqual([['PanelMain', 'PanelSetting'], []]);
  });

  test('a main screen that still loads as the host pushes a copy is there once, and shows that copy', async () => {
    const game = await startGame({ host: [] });
    new Network(game.world).delaySeconds = 1;
    ViewManager.openPanel('PanelMain');
    const data = JSON.stringify({ MAIN: { mgrRole: { level: 9 }, mgrGameStage: { curStageId: 7 } }, __version__: 1 });
    game.host?.tell('/c/coverLocalStorage', { data });
    game.step(0.1);
    await game.rest();
    expect([game.panels, game.errors]).toEqual([['PanelMain', 'PanelUnlockNewPlayMethod'], []]);
    expect(game.texts('PanelMain')).toContain('9');
  });
});

test('of two fingers on one button, only the first to lift opens its panel', async () => {
  const game = await openMainScreen();
  const { x, y } = reach('CC_buttonSetting');
  for (const phase of ['start', 'end'] as const) {
    for (const finger of [0, 1]) game.world.touch(phase, { x, y: screen.frameSize.height - y }, finger);
  }
  await game.rest();
  expect(game.panels).toEqual(['PanelMain', 'PanelSetting']);
});

test('a page that is killed without warning keeps all but its last three frames', async () => {
  const phone = await Phone.switchOn(2);
  const { game } = phone;
  const random = seededRandom(2);
  const isPlaying = () => game.panels.length > 0 && !game.panels.includes('PanelLoading');
  // These begin anew after a kill.
  const isLong = () => ['PanelGame', 'PanelStartPlot'].includes(game.panels.at(-1) ?? '');
  let kills = 0;
  await play(phone, 3, async () => {
    if (!isPlaying() || random() > (isLong() ? 0.003 : 0.2)) return;
    await phone.run(3 / 60);
    const before = belongings();
    await game.launch();
    await game.until(isPlaying);
    expect(belongings()).toEqual(before);
    kills += 1;
  });
  expect(kills).toBeGreaterThan(3);
});

test('a storage that has run full is told to the player, and catches up when it has room again', async () => {
  const game = await startGame();
  const { setItem } = game.world.storage;
  game.world.storage.setItem = () => {
    throw new Error('The storage is full.');
  };
  mgrItems.addItemAmount(ITEM_ID.COIN, 70);
  await sees(game, '无法保存进度：存储空间已满或被禁用');
  game.world.storage.setItem = setItem;
  await game.restart();
  expect(mgrItems.getItemAmount(ITEM_ID.COIN)).toBe(70);
});

test('a clock that is set back does not prolong a cooldown of the side game', async () => {
  const ring = await Ring.open();
  const { game, player } = ring;
  player.doHeavyAtk();
  game.world.clock.setDate(game.world.clock.now() - 3_600_000);
  game.step(30);
  const rival = ring.dummy(0, player.node.x + 50, player.node.y);
  const before = rival.getHp();
  player.doHeavyAtk();
  expect(rival.getHp()).toBeLessThan(before);
});
