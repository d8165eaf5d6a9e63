/*
 * Runs the map editing tool against a pretend file server, and checks the small parts around it:
 * the tiled layouts, the tiled map, a stage row and the colour picker. The tool is entered as a
 * scene, told to export by a key message, and sends framed JSON over a socket that the test has
 * replaced. What the server received, what was logged and what the screen says are then compared.
 * Going down and coming back is played by switching `isUp` and calling the link's listeners by
 * hand.
 */
import { describe, expect, test } from 'vitest';
import { MapLayout } from '@/battle/actor/mapTool/editing/MapLayout';
import { PanelColorEditor } from '@/battle/actor/mapTool/editing/PanelColorEditor';
import { colorOf, pickOf } from '@/battle/actor/mapTool/editing/pickedColor';
import { FrameReader, toFrame } from '@/battle/actor/mapTool/link/frames';
import { GameRemoteRouter } from '@/battle/actor/mapTool/link/GameRemoteRouter';
import { ALL_MAPS, SceneMapEditer } from '@/battle/actor/mapTool/SceneMapEditer';
import { MapRefreshRuntime } from '@/battle/actor/spare/MapRefreshRuntime';
import { MonsterRefreshRuntimeBase } from '@/battle/actor/spare/MonsterRefreshRuntimeBase';
import { worldWithTables } from '@/config/testing/testTables';
import { input } from '@/engine/input/input';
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
  // A reader for each link keeps the unfinished rest of a frame between sends, and a new link
  // starts with none.
  const openSocket: World['openSocket'] = (_url, link) => {
    const reader = new FrameReader();
    server.links.push(link);
    // The answer is deferred so that the caller has its socket in hand before `onOpen` or
    // `onError` comes. `isUp` is read at that later moment.
    game.world.clock.defer(() => (server.isUp ? link.onOpen() : link.onError()));
    return { send: text => server.files.push(...reader.read(text).map(body => JSON.parse(body).data)), close() {} };
  };
  // This must happen before a scene is entered, so that the tool links to the pretend server and
  // not through the world's own socket.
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
    // No path can be found before the export, because the mesh that is searched is built by it.
    expect(tryPath()).toBeUndefined();

    // The second press comes while the first export is still under way, and must not send the file
    // again.
    pressExport();
    pressExport();
    game.step(5);
    expect(server.files).toEqual([{ filePath: '.build/maps/Map2.json', data: builtMap('Map2') }]);
    expect(tryPath()?.length).toBeGreaterThan(2);
  });

  test('says when an export was not sent, and links anew for the next', async () => {
    const { game, server, enter } = await startTool();
    const { labelTip } = await enter('2');
    server.isUp = false;
    // The tool is told that its link is gone while the server is down. The export then needs a new
    // link, which fails, so no file arrives and the failure is reported once in the log and in the
    // tip.
    server.links[0].onClose();
    pressExport();
    await game.until(() => labelTip.string.includes('未保存'), 5);
    expect([server.files.length, game.errors.filter(text => text.includes('未保存')).length]).toEqual([0, 1]);

    // No one tells the tool that the server is back: the next export has to try a link by itself.
    server.isUp = true;
    pressExport();
    game.step(5);
    expect(server.files.length).toBe(1);
  });

  test('goes on through all maps after one whose outlines cross', async () => {
    const { game, server, enter } = await startTool();
    // The prefab is loaded ahead of the tool so that its data can be changed in the cache. The
    // added wall is a sliver 4000 wide and 6 high, which cuts across the outlines of the map.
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
    const began = game.world.clock.now();
    await game.until(() => game.warnings.some(text => text.startsWith('导出所有模版完毕')), 120);
    // The message reports whole seconds, so it may differ from the clock by up to 1, and a little
    // more for the frames at either end.
    const seconds = Number(game.warnings.at(-1)?.match(/耗时：(\d+)s$/)?.[1]);
    expect(Math.abs(seconds - (game.world.clock.now() - began) / 1000)).toBeLessThan(1.1);
    // The map with crossing outlines sends no file and logs the one error; the others are exported
    // all the same.
    expect(server.files.length).toBe(MODULES.length - 1);
    expect(game.errors).toEqual([expect.stringMatching(/^地图模版2: .*cross/)]);
  });

  test('has the screen and its key to itself until it is left', async () => {
    const { game, enter } = await startTool();
    await game.open('PanelSetting');
    const { labelTip } = await enter('1');
    const state = () => [game.isShown('PanelSetting'), input.claimedKeys.has('DIGIT_1')];
    expect([...state(), labelTip.string]).toEqual([false, true, 'ctrl+1可导出寻路配置']);

    // Leaving must undo both claims. The panel that was open before comes back and can still be
    // closed by a tap, so it was hidden and not destroyed.
    ViewManager.enterScene('SceneEmpty');
    await game.until(() => ViewManager.isSceneRunning('SceneEmpty'));
    expect(state()).toEqual([true, false]);
    await game.tap('CC_buttonClose');
    expect([game.panels, game.errors]).toEqual([[], []]);
  });

  test("hands the server's messages to the last handler of their route, and passes over all else", async () => {
    const { game, server, enter } = await startTool();
    await enter('1');
    const heard: unknown[] = [];
    GameRemoteRouter.instance?.registerRouter('saved', () => heard.push('replaced'));
    GameRemoteRouter.instance?.registerRouter('saved', data => heard.push(data));
    const [link] = server.links;
    const split = toFrame({ route: 'saved', data: '地图' });
    // An unknown route, a null body and a body without a route are passed over in silence. The
    // last body, a lone brace, is not valid JSON and gives the one error, after which the reader
    // must still be usable.
    link.onMessage(`${toFrame({ route: 'unknown' })}{"dataLength":4}null{"dataLength":2}{}{"dataLength":1}{`);
    // The header says how long the body is, and 25 characters end inside that body. Nothing may be
    // handed over until the rest has come, here together with a second frame.
    link.onMessage(split.slice(0, 25));
    expect([heard, game.errors]).toEqual([[], [expect.stringContaining('ST_READ_DATA error:')]]);
    link.onMessage(split.slice(25) + toFrame({ route: 'saved', data: 2 }));
    expect(heard).toEqual(['地图', 2]);
  });

  test('is zoomed within limits and follows the finger, whatever panel is open', async () => {
    const { game, enter } = await startTool();
    await game.open('PanelSetting');
    const { nodeCamera: camera } = await enter('1');
    const middle = { x: 360, y: 640 };
    // The view starts at its lower limit of 640, so zooming in changes nothing. Forty notches the
    // other way end at the upper limit of 5000.
    game.world.wheel(middle, 120);
    expect(camera.orthoHeight).toBe(640);
    for (let notch = 0; notch < 40; notch++) game.world.wheel(middle, -120);
    expect(camera.orthoHeight).toBe(5000);

    // The world point under the finger is noted before the drag, and must lie under the finger
    // again wherever it has moved.
    const held = camera.screenToWorld(middle);
    game.world.touch('start', middle);
    game.world.touch('move', { x: 100, y: 900 });
    expect(camera.screenToWorld({ x: 100, y: 900 }).subtract(held).length()).toBeCloseTo(0);
  });
});

// A length of 1100 takes three tiles, 600 takes two and 500 one. With two rows the middle one is
// left out, and with a single column the left tiles are used.
test.each([
  [1100, 600, 'leftTop top rightTop leftBottom bottom rightBottom'],
  [500, 1100, 'leftTop left leftBottom'],
])('a layout of %i by %i is tiled %s', (width, height, tiles) => {
  const { root, world } = new Yard();
  root.addComponent(MapLayout);
  world.step();
  // The size changes after the layout has already run a frame, so the tiles have to follow a later
  // change too.
  root.setContentSize(width, height);
  world.step();
  expect(root.children.map(tile => tile.name).join(' ')).toBe(tiles);
});

test('a tiled map is cut short at its far edges, and takes its node with it', () => {
  const yard = new Yard();
  // `maxCol` and `maxRow` are the last indexes, not counts: three columns and two rows. The far
  // tiles get what is left: 2100 - 2 × 1024 = 52 and 1500 - 1024 = 476. Tile 5 is row 1, column 2,
  // and its path is named in that order.
  const map = Object.assign(new MapRefreshRuntime(7, yard), { width: 2100, height: 1500, maxCol: 2, maxRow: 1 });
  const tiles = map.start();
  expect(tiles.map(({ width, height }) => `${width}x${height}`).join(' ')).toBe(
    '1024x1024 1024x1024 52x1024 1024x476 1024x476 52x476',
  );
  expect([tiles[5].path, map.getPreLoadRess()]).toEqual(['game/map/map7/map1_2', []]);
  map.resNode = yard.root;
  map.destroy();
  expect(yard.root.isValid).toBe(false);
});

test("a rule for monsters knows its stage's row", () => {
  const yard = new Yard(worldWithTables({ stage_db: ['m', { 6: { name: '竹林' }, 7: { name: '渡口' } }] }));
  expect(new MonsterRefreshRuntimeBase(7, yard).stageCfg).toEqual({ name: '渡口' });
});

describe('the colour picker', () => {
  // White and black have no hue, and the pick must still lead back to them. The last two colours
  // have red on top with green or blue next, so their hues lie on either side of zero.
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
