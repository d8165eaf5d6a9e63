import { expect, test } from 'vitest';
import { rewardedAds } from '@/host/rewardedAds';
import { AdManager } from '@/platform/AdManager';
import { mgrItems } from '@/systems/mgrItems';
import { startGame } from '../../tools/headless/startGame';

const PAYS_COINS = 'reward_start_secondary_game';
const LIMITED = 'reward_energy_coupen';

async function startWithAds() {
  const playing: ((isWatched: boolean) => void)[] = [];
  const game = await startGame({ host: [rewardedAds(onEnd => playing.push(onEnd))] });
  const outcomes: boolean[] = [];
  const open = (adEventId: string) => AdManager.openAdEvent(adEventId, null, false, isPaid => outcomes.push(isPaid));
  const end = (isWatched: boolean) => {
    playing.pop()?.(isWatched);
    game.step(0.05);
  };
  return { game, outcomes, open, end };
}

test('a watched ad pays once, however often the host says so; one that is closed early pays nothing', async () => {
  const { game, outcomes, open, end } = await startWithAds();
  open(PAYS_COINS);
  end(false);
  open(PAYS_COINS);
  end(true);
  const { userData } = game.requests.findLast(request => request.cmd === '/c/openAdv')?.data ?? {};
  game.host?.tell('/c/rewardAdvResult', { code: 1, userData });
  game.step(0.05);

  expect(outcomes).toEqual([false, true]);
  expect(mgrItems.getItemAmount('2')).toBe(200);
});

test('an ad that the host cannot open fails at once', async () => {
  const { game, outcomes, open } = await startWithAds();
  open(PAYS_COINS);
  open(PAYS_COINS);
  game.step(0.05);
  expect(outcomes).toEqual([false]);
});

test('the cooldown starts with the request, and the count ends the offers', async () => {
  const { game, outcomes, open, end } = await startWithAds();
  for (let view = 0; view < 3; view++) {
    expect(AdManager.checkCanOpen(LIMITED)).toBe(true);
    open(LIMITED);
    expect(AdManager.getRemainCd(LIMITED)).toBe(60);
    end(true);
    expect(AdManager.checkCanOpen(LIMITED)).toBe(false);
    game.step(60);
  }
  open(LIMITED);
  end(true);
  expect(outcomes).toEqual([true, true, true]);
});

test('a standing ad follows the topmost panel that has an opinion on it', async () => {
  const game = await startGame({ switches: { a_deamon_ad_ratios: '100' } });
  const adCommands = () => {
    game.step(0.1);
    return game.requests.splice(0).flatMap(({ cmd }) => (cmd.endsWith('Adv') ? cmd : []));
  };
  await game.open('PanelSetting');
  expect(adCommands()).toEqual(['/c/openAdv']);

  const seeThrough = await game.open('PanelGetItemDialog', { items: [{ itemId: '2', amount: 1 }] });
  expect(adCommands()).toEqual([]);
  seeThrough.close(true);

  const covering = await game.open('PanelEnergy');
  expect(adCommands()).toEqual(['/c/closeAdv']);
  covering.close(true);
  expect(adCommands()).toEqual(['/c/openAdv']);
});
