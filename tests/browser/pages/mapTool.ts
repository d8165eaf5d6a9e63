// The page's side of the map tool's test.

import { SceneMapEditer } from '@/battle/actor/mapTool/SceneMapEditer';
import { ROAD_NODE_TYPE } from '@/config/maps/StageMapJson';
import { Panels } from '@/config/Panels';
import { director } from '@/engine/director';
import type { Point } from '@/engine/math/Vec2';
import { buildSettings } from '@/foundation/buildSettings';
import { ChannelManager } from '@/platform/ChannelManager';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { ViewManager } from '@/ui/ViewManager';
import { textsOf } from '../../../tools/headless/findObjects';
import { passLoading } from '../../../tools/shot/passLoading';
import { step, tap, until } from '../../../tools/shot/scene';

/**
 * Looked up anew each time among the scene's direct children; undefined until the tool has been
 * opened, which the callers below allow for.
 */
const tool = () => director.scene.children.find(node => node instanceof SceneMapEditer);

async function pick(name: string): Promise<void> {
  await step(0.6);
  const [{ listItems, context }] = ViewManager.findPanel(Panels.PanelPickerBig);
  // The place in the list comes from the data, as a row is found by its texts only after the list
  // has been scrolled to it. If no row matches, tap gets the name itself.
  listItems.scrollToView(context.datas.findIndex(entry => entry.name === name));
  await tap(listItems.children.find(row => textsOf(row).includes(name)) ?? name);
}

/** As a designer does: by the tap code in the settings, and through the debug menu. */
export async function open(entry: string): Promise<void> {
  await passLoading();
  ChannelManager.bDebugWhiteUser = true;
  ViewManager.openPanel(Panels.PanelSetting);
  // A 1 is a tap on the music button and any other digit one on the sound button, so "101" would
  // be music, sound, music.
  for (const digit of buildSettings.debugTapCode) await tap(digit === '1' ? 'CC_buttonMusic' : 'CC_buttonSound');
  await pick('导出地图寻路配置');
  await pick(entry);
  await until(() => tool()?.editerController);
}

export function view() {
  const camera = tool()?.nodeCamera;
  const isUiShown = UiRoot.inst.node.activeInHierarchy;
  return { x: camera?.node.x, y: camera?.node.y, orthoHeight: camera?.orthoHeight, isUiShown };
}

/** The two points of the road that lie nearest to the middle of the window, in its pixels. */
export function spotsOnRoad(): Point[] {
  const scene = tool();
  const road = scene?.editerController?.mapJsonData?.roadPath;
  if (!scene || !road) return [];
  const away = ({ x, y }: Point) => Math.hypot(x - innerWidth / 2, y - innerHeight / 2);
  const spots = road.elements
    .filter(({ type }) => type === ROAD_NODE_TYPE.road_point)
    .map(({ pos }) => scene.nodeCamera.worldToScreen(pos))
    .map(({ x, y }) => ({ x, y: innerHeight - y }));
  return spots.sort((a, b) => away(a) - away(b)).slice(0, 2);
}

const keptKeys: string[] = [];

export function watchKeys(): void {
  // Notes a key only if a listener that ran earlier has already prevented the browser's own
  // action.
  addEventListener('keydown', event => event.defaultPrevented && keptKeys.push(event.code));
}

export const keysKeptFromBrowser = () => keptKeys;
