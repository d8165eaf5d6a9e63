import { describe, expect, test } from 'vitest';
import { MapLayout } from '@/battle/actor/mapTool/editing/MapLayout';
import { PanelColorEditor } from '@/battle/actor/mapTool/editing/PanelColorEditor';
import { colorOf, pickOf } from '@/battle/actor/mapTool/editing/pickedColor';
import { FrameReader } from '@/battle/actor/mapTool/link/frames';
import { ALL_MAPS, SceneMapEditer } from '@/battle/actor/mapTool/SceneMapEditer';
import { Color } from '@/engine/math/Color';
import { Prefab } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import type { SocketListener, World } from '@/engine/world';
import { MsgHandler } from '@/foundation/MsgHandler';
import { ViewManager } from '@/ui/ViewManager';
import { MODULES } from '../../content/tables/rules/road';
import { builtMap } from '../../tools/headless/builtMaps';
import { startGame } from '../../tools/headless/startGame';
import { Yard } from './Yard';

/** The game, with a file server that keeps what it is sent. */
async function startTool() {
  const game = await startGame();
  const server = { isUp: true, links: [] as SocketListener[], files: [] as { filePath: string; data: unknown }[] };
  const openSocket: World['openSocket'] = (_url, link) => {
    const reader = new FrameReader();
    server.links.push(link);
    game.world.clock.defer(() => (server.isUp ? link.onOpen() : link.onError()));
    return { send: text => server.files.push(...reader.read(text).map(body => JSON.parse(body).data)), close() {} };
  };
  Object.assign(game.world, { openSocket });

  async function enter(navigationStageId: string) {
    const scene = new SceneMapEditer({ navigationStageId });
    ViewManager.enterScene(scene);
    await game.until(() => scene.editerController);
    return scene;
  }
  return { game, server, enter };
}

const pressExport = () => MsgHandler.sendMsg('MSG_DEBUG_KEY_DOWN', 'ctrl+1');

describe('the map tool', () => {
  test('exports the very file that is shipped, once however often it is asked, and then finds paths', async () => {
    const { game, server, enter } = await startTool();
    const { editerController } = await enter('2');
    const tryPath = () => editerController?.findPath({ x: 300, y: -1110 }, { x: 40, y: 770 });
    expect(tryPath()).toBeUndefined();

    pressExport();
    pressExport();
    game.step(5);
    expect(server.files).toEqual([{ filePath: '.build/maps/Map2.json', data: builtMap('Map2') }]);
    expect(tryPath()?.length).toBeGreaterThan(2);
  });

  test('says when an export was not sent, and links anew for the next', async () => {
    const { game, server, enter } = await startTool();
    await enter('2');
    server.isUp = false;
    server.links[0].onClose();
    pressExport();
    game.step(5);
    expect([server.files.length, game.errors.filter(text => text.includes('未保存')).length]).toEqual([0, 1]);

    server.isUp = true;
    pressExport();
    game.step(5);
    expect(server.files.length).toBe(1);
  });

  test('goes on through all maps after one whose outlines cross', async () => {
    const { game, server, enter } = await startTool();
    resources.preload('game/map/Map2');
    await game.world.settle();
    const points = [
      { x: -2000, y: 3 },
      { x: 2000, y: 3 },
      { x: 2000, y: 9 },
    ];
    const wall = { name: 'wall', components: [{ type: 'PolygonCollider2D', properties: { points } }] };
    resources.get('game/map/Map2', Prefab)?.data.children?.push(wall);

    await enter(ALL_MAPS);
    await game.until(() => game.warnings.some(text => text.startsWith('导出所有模版完毕')), 120);
    expect(server.files.length).toBe(MODULES.length - 1);
    expect(game.errors).toEqual([expect.stringMatching(/^地图模版2: .*cross/)]);
  });

  test('is zoomed within limits and follows the finger', async () => {
    const { game, enter } = await startTool();
    const { nodeCamera: camera } = await enter('1');
    const middle = { x: 360, y: 640 };
    game.world.wheel(middle, 120);
    expect(camera.orthoHeight).toBe(640);
    for (let notch = 0; notch < 40; notch++) game.world.wheel(middle, -120);
    expect(camera.orthoHeight).toBe(5000);

    const held = camera.screenToWorld(middle);
    game.world.touch('start', middle);
    game.world.touch('move', { x: 100, y: 900 });
    expect(camera.screenToWorld({ x: 100, y: 900 }).subtract(held).length()).toBeCloseTo(0);
  });
});

test.each([
  [1100, 600, 'leftTop top rightTop leftBottom bottom rightBottom'],
  [500, 1100, 'leftTop left leftBottom'],
])('a layout of %i by %i is tiled %s', (width, height, tiles) => {
  const { root, world } = new Yard();
  root.addComponent(MapLayout);
  world.step();
  root.setContentSize(width, height);
  world.step();
  expect(root.children.map(tile => tile.name).join(' ')).toBe(tiles);
});

describe('the colour picker', () => {
  test.each(['#ffffff', '#000000', '#ff00ff', '#123456', '#56a012', '#c83214', '#c81432'])('finds %s again', hex => {
    expect(colorOf(pickOf(Color.fromHex(hex))).toHex()).toBe(hex);
  });

  test('writes the touched colour into its object', async () => {
    const game = await startGame();
    const lamp = { glow: Color.RED };
    PanelColorEditor.open(lamp, 'glow');
    await game.rest();
    await game.tap('CC_spriteLeft');
    expect([lamp.glow.toHex(), game.texts()]).toEqual(['#00ffff', ['#00ffff']]);
  });
});
