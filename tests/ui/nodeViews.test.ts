/*
 * Drives the views that hang in the engine's node tree, as opposed to the panels: views made from
 * a prefab, built in code or standing for a scene, and a few small components. Each test gets a
 * freshly started game whose file reader also knows one extra prefab, and a `reports` list that
 * the open and close messages fill in the order they arrive. Prefabs and scenes load
 * asynchronously, so tests act first, let the game settle or run, and then compare errors, logs
 * and reports with what the view should have left.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { SceneMain } from '@/app/SceneMain';
import { GameController } from '@/battle/stage/GameController';
import { director } from '@/engine/director';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { Node } from '@/engine/Node';
import { instantiate } from '@/engine/prefab/instantiate';
import { Prefab } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { Label } from '@/engine/text/Label';
import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler } from '@/foundation/MsgHandler';
import { TaskManager } from '@/foundation/tasks/TaskManager';
import { ObjectFactory } from '@/toolkit/ObjectFactory';
import { FguiViewLayer } from '@/ui/FguiViewLayer';
import { PrefabBase } from '@/ui/scene/PrefabBase';
import { SceneBase } from '@/ui/scene/SceneBase';
import { CustomComponentInBase } from '@/ui/small/CustomComponentInBase';
import { EmptyComponentFileName } from '@/ui/small/EmptyComponentFileName';
import { test_resolution } from '@/ui/small/test_resolution';
import { MainPage } from '@/ui/spare/MainPage';
import { ManualNodeBase } from '@/ui/spare/ManualNodeBase';
import { NodeTestViewBase } from '@/ui/spare/NodeTestViewBase';
import { ViewManager } from '@/ui/ViewManager';
import { defineView } from '@/ui/view/defineView';
import { requireResourceLoaded } from '@/ui/view/requireResourceLoaded';
import { component, label, node } from '../../content/prefabs/kit';
import type { Game } from '../../tools/headless/Game';
import { startGame } from '../../tools/headless/startGame';

/**
 * `CC_labelWords` becomes the field `labelWords`; `CC_nodeLost` has no node in the prefab below,
 * which must give an error and still leave the other binding working.
 */
class Sign extends defineView(PrefabBase, 'Sign', () => ({ CC_labelWords: Label, CC_nodeLost: Node })) {
  @requireResourceLoaded
  write(word: string): void {
    // Appending makes held calls visible: had they run in the wrong order or not at all, the text
    // would not read 云起.
    this.labelWords.string += word;
  }
}

/** The game ships no prefab view. */
const SIGN = node('Sign', { width: 200, height: 80, anchorY: 0 }, [node('CC_labelWords', {}, [label('')])]);
const readFile = (file: string) =>
  file === 'sign.json' ? new TextEncoder().encode(JSON.stringify(SIGN)) : readBuiltFile(file);

let game: Game;
let reports: string[];

beforeEach(async () => {
  game = await startGame({ readFile });
  reports = [];
  MsgHandler.registerListeners(
    { bCallerValid: true },
    {
      [BaseMsg.VIEW_MANAGER_VIEW_OPEN]: ({ viewName }) => reports.push(`open ${viewName}`),
      [BaseMsg.VIEW_MANAGER_VIEW_CLOSE]: ({ viewName }) => reports.push(`close ${viewName}`),
    },
  );
});

const logged = (start: string) => game.world.logs.flatMap(({ text }) => (text.startsWith(start) ? text : []));

describe('a prefab view', () => {
  function shipSign(): void {
    // Until this runs, a `Sign` asks for a resource that is not there. The packaged entries are
    // spread in first, so one is added and none is lost.
    resources.overlay(packaged => ({
      resources: { ...packaged.resources, 'view/Sign': { kind: 'prefab', file: 'sign.json' } },
    }));
  }

  function showSign(): Sign {
    const sign = new Sign();
    director.scene.addChild(sign);
    // The words are written before the prefab can have arrived, so `requireResourceLoaded` has to
    // hold them.
    for (const word of ['云', '起']) sign.write(word);
    return sign;
  }

  test('loads, takes the size of its prefab, runs what waited, and is found until it is destroyed', async () => {
    shipSign();
    const sign = showSign();
    await game.world.settle();
    expect([sign.labelWords.string, sign.width, sign.anchorY]).toEqual(['云起', 200, 0]);
    expect(game.errors).toEqual(['ViewBase._loadResource node not found! CC_nodeLost']);
    // An address walks the fields after the view's name; a field that does not exist ends in null,
    // not in an exception.
    const found = ['', '/labelWords/node', '/labelWords/lost'].map(path => ViewManager.findNode(`view://Sign${path}`));
    expect(found).toEqual([sign, sign.labelWords.node, null]);

    sign.destroy();
    expect([reports, ViewManager.findNode('view://Sign')]).toEqual([['open Sign', 'close Sign'], null]);
  });

  test('stays empty when its prefab is missing, or comes too late', async () => {
    const missing = showSign();
    await game.world.settle();
    // The first view has already failed by now and does not recover; the second would load, but is
    // destroyed first.
    shipSign();
    const gone = showSign();
    gone.destroy();
    await game.world.settle();
    expect([missing.isResourceLoaded(), gone.children, reports]).toEqual([false, [], []]);
    expect(logged('警告] view load prefab:')).toHaveLength(1);
  });

  test('without a prefab is its own resource, and hears frames and messages for as long as it lives', () => {
    const view = new NodeTestViewBase({ name: '甲' });
    director.scene.addChild(view);
    const live = () => {
      game.step();
      MsgHandler.sendMsg('MSG_TEST_MSG_SYSTEM', 'hello');
    };
    live();
    view.destroy();
    live();
    // Takes the method name out of each log, as `update` from `NodeTestViewBase.update`. A second
    // round after `destroy` must add nothing, so `update` occurs once.
    expect(logged('NodeTestViewBase.').map(text => text.split(/[. ]/)[1])).toEqual([
      'onResourceLoaded',
      'update',
      'onMsgTestMsgSystem',
      'onDestroy',
    ]);
  });
});

test('a view that is built in code loads although its hook throws, and closes with its nodes', () => {
  const built = new Node('built');
  class Drawing extends ManualNodeBase {
    override manualCreateNodeResource(callback: (node: Node) => void): void {
      this.addChild(built);
      callback(built);
    }

    override onResourceLoaded(): void {
      throw new Error('slip');
    }
  }
  const [drawing, bare] = [new Drawing(), new ManualNodeBase()];
  const onLoaded = vi.fn();
  // Registered before the view enters the scene; the count of 1 below shows that the throwing hook
  // does not keep waiting callers from being served.
  drawing.waitResourceLoaded(onLoaded);
  for (const view of [drawing, bare]) director.scene.addChild(view);
  expect([drawing.nodeResource, bare.nodeResource, onLoaded.mock.calls.length]).toEqual([built, bare, 1]);
  expect(game.errors).toEqual([expect.stringMatching(/^CCViewBase call view.onResourceLoaded has exception.*slip/)]);
  // A view that was handed a separate node lives as long as that node, while `bare`, being its own
  // resource, is unaffected.
  built.destroy();
  expect([drawing.bCallerValid, bare.bCallerValid]).toEqual([false, true]);
});

describe('a scene view', () => {
  async function enter(scene: string | SceneBase): Promise<void> {
    const onLoaded = vi.fn();
    ViewManager.enterScene(scene, onLoaded);
    await game.until(() => onLoaded.mock.calls.length > 0);
  }

  test('is bound after its own queue, to nothing of the panels that came along, and closes with its scene', async () => {
    class Studio extends defineView(SceneBase, 'scene/SceneDevtest', () => ({ CC_buttonClose: Node })) {
      override _getPreloadTaskManager(): TaskManager {
        const queue = new TaskManager('studio');
        queue.delayTime(1);
        return queue;
      }
    }
    await game.open('PanelSetting');
    const studio = new Studio();
    await enter(studio);
    // The queue lasts 1: after 0.9 it is still running, after 1.2 it is over.
    game.step(0.9);
    expect(studio.isResourceLoaded()).toBe(false);
    game.step(0.3);
    // The setting panel came along into the scene, and binding must not look inside it, so the
    // button stays undefined.
    expect([studio.isResourceLoaded(), studio.buttonClose]).toEqual([true, undefined]);

    await enter('SceneEmpty');
    expect(reports.filter(report => report.includes('Scene'))).toEqual([
      'open SceneDevtest',
      'close SceneDevtest',
      'open SceneEmpty',
    ]);
  });

  test('of the main scene offers its camera and root, loads the attack shapes and opens the main screen', async () => {
    // Emptied so that the shape found below can only come from this entry.
    GameController.colliderShapeDatas = {};
    await enter('SceneMain');
    await game.rest();
    expect([SceneMain.camera?.node.name, SceneMain.nodeRoot?.name]).toEqual(['CC_nodeCamera', 'CC_nodeRoot']);
    expect(GameController.colliderShapeDatas).toHaveProperty('Role_SKILL_1');
    expect([game.panels, game.errors]).toEqual([['PanelMain'], []]);
  });
});

describe('the small components', () => {
  test('the probe logs keys while it lives, and tells how the screen is fitted', () => {
    // The screen's height is fitted to 1280, a factor of 2, so 1600 × 640 becomes 3200 × 1280 in
    // full; the usable width stops at 960.
    game.resize(1600, 640);
    const probe = director.scene.addComponent(test_resolution);
    probe.labelInfo = new Node().addComponent(Label);
    game.step();
    probe.updateResulation();
    expect(probe.labelInfo.string).toBe(
      '分辨率信息：\n设备分辨率：1600*640\n有效分辨率：720*1280\n适配分辨率:960*1280\n实际分辨率：3200*1280\n适配方案：edge',
    );

    const before = game.warnings.length;
    game.world.key('KEY_A');
    probe.destroy();
    game.world.key('KEY_A');
    // Both warnings come from the press before `destroy`; a probe still listening would add to
    // them.
    expect(game.warnings.length - before).toBe(2);
  });

  test('the placeholders can be built', () => {
    const page = ViewManager.getLayerRoot(FguiViewLayer.panel)?.addChild(new MainPage());
    const marked = instantiate(new Prefab('marked', node('marked', {}, [component('EMPTY_COMPONENT')])));
    expect(page?.isResourceLoaded()).toBe(true);
    expect(marked.getComponent(EmptyComponentFileName)).not.toBeNull();
    expect(ObjectFactory.createObject('ui://base/CustomComponentInBase')).toBeInstanceOf(CustomComponentInBase);
  });
});
