import { Panels } from '@/config/Panels';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { ObjectFactory } from '@/toolkit/ObjectFactory';
import { UiPackage } from '@/toolkit/UiPackage';
import { GuideManager } from '@/ui/guide/GuideManager';
import { ViewManager } from '@/ui/ViewManager';
import { growToMidGame } from './midGame';
import { type Scene, step, until } from './scene';

const modules = import.meta.glob<Record<string, Scene>>('./scenes/*.ts', { eager: true, import: 'default' });
const scenes = new Map(Object.values(modules).flatMap(module => Object.entries(module)));

/** Every panel, and every further state of one that has a scene. */
export const names = () => [...new Set([...Object.values(Panels), ...scenes.keys()])].sort();

async function showComponent(url: string): Promise<void> {
  UiPackage.load(url.split('/')[2], () => {});
  await until(() => UiPackage.getItemByUrl(url), 5);
  const component = ObjectFactory.createObject(url);
  if (!component) throw new Error(`${url} is no component`);
  const root = UiRoot.inst;
  root.addChild(component);
  component.setPosition((root.width - component.width) / 2, (root.height - component.height) / 2);
}

function openByName(name: string): void {
  const panel = ViewManager.createPanel(name, {});
  if (!panel) throw new Error(`${name} is neither a scene nor a panel`);
  ViewManager.openPanel(panel);
}

/** Shows a scene, a panel that needs none, or a component by its address. */
export async function show(name: string): Promise<void> {
  await until(() => ViewManager.getPanelByViewName(Panels.PanelLoading)?.isResourceLoaded());
  if (name === Panels.PanelLoading) return step(0.6);

  GuideManager.disableGuide();
  await until(() => {
    ViewManager.closePanel(Panels.PanelAnnounceMent, true);
    return !ViewManager.isPanelOpening(Panels.PanelLoading);
  });
  ViewManager.closeAllPanels(true);
  growToMidGame();
  // The tips about all that he has gained go by.
  await step(8);
  while (ViewManager.getPanels().length > 0) {
    ViewManager.closeAllPanels(true);
    await step(0.5);
  }

  const scene = scenes.get(name);
  if (scene) await scene();
  else if (name.startsWith('ui://')) await showComponent(name);
  else openByName(name);
  await step(1);
}
