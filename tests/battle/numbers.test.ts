/*
 * Checks the numbers that float up from a blow: their words, their heights, their place on the
 * screen and their reuse. Each test pauses a battle, shows numbers over the hero by hand, and then
 * steps the game to let them rise and vanish.
 */
import { expect, test } from 'vitest';
import { CustomValue1 } from '@/battle/stage/numbers/CustomValue1';
import type { HURT_TYPE } from '@/config/Const';
import { mgrGameTimer } from '@/systems/mgrGameTimer';
import { ViewManager } from '@/ui/ViewManager';
import { enter } from './enter';

async function enterPaused() {
  const { game, battle, hero } = await enter(3);
  game.step(0.1);
  // The pause keeps the fight from adding numbers of its own, while those shown here still move
  // with each step.
  battle.bPause = true;
  const layer = battle.panel.getHurtValueRoot();
  return {
    game,
    battle,
    hero,
    layer,
    show: (value: number, ...kinds: HURT_TYPE[]) => battle.showHurtValue(hero, value, kinds),
  };
}

test('the most telling kind of a blow chooses its words', async () => {
  const { game, layer, show } = await enterPaused();
  show(12);
  show(30, 'NORML', 'CRITICAL');
  show(5, 'MISS');
  show(7, 'HP_RESUME');
  show(25_000, 'SHIELD');
  game.step(0.1);
  // A critical blow outranks the normal kind given with it, a miss hides its value, and 25,000 is
  // shortened to 2.5 with the sign for ten thousand.
  expect(game.texts(layer)).toEqual(['12', '爆30', '闪', '+7', expect.stringMatching(/^盾-2\.5.*万$/)]);
});

test('the numbers of a burst rise to three heights in turn, and are used again', async () => {
  const { game, layer, show } = await enterPaused();
  for (let blow = 0; blow < 4; blow++) show(1);
  // The list is copied because the layer loses its children once they have risen, and the same
  // widgets are looked for afterwards.
  const widgets = [...layer.children];
  const start = widgets[0].y;
  game.step(0.5);
  // The fourth number starts the round of heights again at 120.
  expect(widgets.map(({ y }) => Math.round(start - y))).toEqual([120, 90, 60, 120]);

  game.step(1);
  expect(layer.numChildren).toBe(0);
  show(1);
  expect(widgets).toContain(layer.children[0]);
});

test('the numbers of a burst at the edge of the screen stay whole', async () => {
  const { game, battle, hero, layer, show } = await enterPaused();
  const { node } = battle.camera;
  // Otherwise it would go back to the hero before the first number.
  battle.bInManualCamera = true;
  for (const side of [-1, 1]) {
    // This puts the hero 30 units inside the right edge for side -1, and inside the left edge for
    // side 1.
    node.setPosition(hero.x + side * (ViewManager.width / 2 - 30), node.y);
    game.step();
    for (let blow = 0; blow < 9; blow++) show(1234, 'CRITICAL');
    game.step(0.5);
    for (const number of layer.children) {
      if (!(number instanceof CustomValue1)) continue;
      // The label is measured unscaled, so its half width has to be multiplied by the scale at
      // which it is drawn.
      const reach = (number.labelValue.width * number.scaleX) / 2;
      expect(layer.x + number.x - reach).toBeGreaterThan(-1);
      expect(layer.x + number.x + reach).toBeLessThan(ViewManager.width + 1);
    }
    game.step(1);
  }
});

test('a number that floats moves with the middle of the screen, as the map does, when the window changes', async () => {
  const { game, layer, show } = await enterPaused();
  show(1);
  // Both the place of the number and the middle of the screen change with the window, so only
  // their difference can be compared.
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
