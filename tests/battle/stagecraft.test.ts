/*
 * Checks the staging around a fight on the training ground: camera shakes, map limits, cutscene
 * moves, speech, overlays and debug drawing. The tests share one start, in which the hero stands
 * still and the camera has settled, so a later change of the camera comes from what the test
 * itself set off.
 */
import { expect, test, vi } from 'vitest';
import { battleDebug } from '@/battle/stage/battleDebug';
import { Graphics } from '@/engine/draw/Graphics';
import { Label } from '@/engine/text/Label';
import { startGame } from '../../tools/headless/startGame';
import { openTraining } from '../screens/battle/openScreen';

/** The hero stands still on the training ground, and the camera rests on him. */
async function standStill() {
  const game = await startGame();
  const training = await openTraining(game);
  training.battle.bInManualCamera = false;
  game.step(0.1);
  return { game, ...training };
}

test('a shake jolts the camera as often as it says, and then ends by itself', async () => {
  const { game, battle } = await standStill();
  // A string, because a Set tells strings apart by value, whereas two equal points would count as
  // two places.
  const place = () => `${battle.camera.node.x}, ${battle.camera.node.y}`;
  const rest = place();
  const places = new Set<string>();
  battle.cutscenes.ditheringInfo = { interval: 0.1, rangeX: 50, rangeY: 50, count: 4 };
  // Four jolts 0.1 seconds apart are over after about 24 frames, so sixty also show that the
  // camera comes back and stays.
  for (let frame = 0; frame < 60; frame++) {
    game.world.step();
    places.add(place());
  }
  places.delete(rest);
  expect([places.size, place(), battle.cutscenes.ditheringInfo]).toEqual([4, rest, null]);
});

test('a map that is narrower than the view lies in its middle, and a shake does not move it from there', async () => {
  const { game, battle } = await standStill();
  battle.mapRect.set(100, -840, 600, 1680);
  battle.cutscenes.ditheringInfo = { interval: 0.1, rangeX: 50, rangeY: 50, count: 4 };
  game.step(0.15);
  // The middle of the map is 100 + 600 / 2 = 400. The shake is still running after 0.15 seconds,
  // so this also proves that it has no say here.
  expect(battle.camera.node.x).toBe(400);
});

test("a cutscene moves the camera no further than the map's edge, and remembers where it was", async () => {
  const { game, battle } = await standStill();
  const { x, y } = battle.camera.node;
  const onArrived = vi.fn();
  battle.cutscenes.bInManualCamera = true;
  battle.cutscenes.moveCameraToPoint({ x: 9000, y }, 0.5, onArrived);
  game.step(0.6);
  expect(onArrived).toHaveBeenCalledOnce();
  // The view is 720 wide, so its middle stops 360 short of the right edge however far away the
  // goal is.
  expect([battle.camera.node.x, battle.cutscenes.cameraOldPos]).toEqual([battle.mapRect.xMax - 360, { x, y }]);
});

test('a speech shows for its time, and buff icons and shadows find their pictures', async () => {
  const { game, battle, hero } = await standStill();
  const isSaid = () => battle.root.getComponentsInChildren(Label).some(label => label.string === '站住');
  const overlays = [battle.addBuffBar(hero, { x: 0, y: 100 }), battle.addFlyShadow(hero)];
  battle.cutscenes.addNpcDialogue(hero, { x: 0, y: 100 }, '站住', 2);
  // Pictures arrive asynchronously, hence the wait for their render nodes before the 2 seconds of
  // speech are stepped through.
  await game.until(() => isSaid() && overlays.every(overlay => overlay.resNode?.renderNode));
  game.step(2.1);
  expect([isSaid(), game.errors]).toEqual([false, []]);
});

test("the hero's ranges are drawn only while their switch is on", async () => {
  const { game, hero } = await standStill();
  const circle = vi.spyOn(Graphics.prototype, 'circle');
  battleDebug.bCanDrawRoleRange = true;
  game.world.step();
  battleDebug.bCanDrawRoleRange = false;
  game.world.step();
  // Exactly three circles for two steps: the first step draws them, and the second, with the
  // switch off, adds none.
  expect(circle.mock.calls.map(([, , radius]) => radius)).toEqual([hero.RANGE, hero.SEARCH_RANGE, 2]);
  circle.mockRestore();
});
