import { expect, test } from 'vitest';
import type { HURT_TYPE } from '@/config/Const';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { ViewManager } from '@/ui/ViewManager';
import { enter } from './enter';

async function enterPaused() {
  const { game, battle, hero } = await enter(3);
  game.step(0.1);
  battle.bPause = true;
  const layer = battle.panel.getHurtValueRoot();
  return { game, layer, show: (value: number, ...kinds: HURT_TYPE[]) => battle.showHurtValue(hero, value, kinds) };
}

test('the most telling kind of a blow chooses its words', async () => {
  const { game, layer, show } = await enterPaused();
  show(12);
  show(30, 'NORML', 'CRITICAL');
  show(5, 'MISS');
  show(7, 'HP_RESUME');
  show(25_000, 'SHIELD');
  game.step(0.1);
  expect(game.texts(layer)).toEqual(['12', '爆30', '闪', '+7', expect.stringMatching(/^盾-2\.5.*万$/)]);
});

test('the numbers of a burst rise to three heights in turn, and are used again', async () => {
  const { game, layer, show } = await enterPaused();
  for (let blow = 0; blow < 4; blow++) show(1);
  const widgets = [...layer.children];
  const start = widgets[0].y;
  game.step(0.5);
  expect(widgets.map(({ y }) => Math.round(start - y))).toEqual([120, 90, 60, 120]);

  game.step(1);
  expect(layer.numChildren).toBe(0);
  show(1);
  expect(widgets).toContain(layer.children[0]);
});

test('a number that floats moves with the middle of the screen, as the map does, when the window changes', async () => {
  const { game, layer, show } = await enterPaused();
  show(1);
  const offset = () => layer.children[0].localToGlobal().x - ViewManager.fullWidth / 2;
  const before = offset();
  game.resize(1920, 950);
  expect(offset()).toBeCloseTo(before);
});

test('no number shows under a full screen', async () => {
  const { layer, show } = await enterPaused();
  mgrGameTimer.setContentFullScreen('bag');
  show(1);
  expect(layer.numChildren).toBe(0);
});
