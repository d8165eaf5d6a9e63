/*
 * Runs inside the game's page and brings it into the state that is to be pictured. The shooting
 * script calls the exported functions by name: it asks for the names, has one page grow a hero and
 * hand back its storage, then has a name shown before each picture. Growing and showing both wait
 * for the loading screen to go and clear the panels first, so that they start from the same bare
 * screen.
 */
import { Panels } from '@/config/Panels';
import { Storage } from '@/foundation/Storage';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { ObjectFactory } from '@/toolkit/ObjectFactory';
import { UiPackage } from '@/toolkit/UiPackage';
import { ViewManager } from '@/ui/ViewManager';
import { growToLateGame } from './lateGame';
import { growToMidGame } from './midGame';
import { passLoading } from './passLoading';
import { type Scene, step, until } from './scene';

/**
 * The scene files are found by pattern, so a new one needs no entry here. If two of them use the
 * same name, the later one wins in the map below.
 */
const modules = import.meta.glob<Record<string, Scene>>('./scenes/*.ts', { eager: true, import: 'default' });
const scenes = new Map(Object.values(modules).flatMap(module => Object.entries(module)));

const HEROES = { new: () => {}, mid: growToMidGame, late: growToLateGame };

export type Hero = keyof typeof HEROES;

export const panelNames = (): string[] => Object.values(Panels).sort();

/** The scenes that show a further state of a panel, or something that is no panel. */
export const stateNames = () => [...scenes.keys()].filter(name => !panelNames().includes(name)).sort();

export async function clearScreen(): Promise<void> {
  // Looks again after each step, and goes on until the manager lists no panel.
  while (ViewManager.getPanels().length > 0) {
    ViewManager.closeAllPanels(true);
    await step(0.1);
  }
}

/** Grows the hero once for all pictures, and answers what the page has stored then. */
export async function grow(hero: Hero): Promise<Record<string, string>> {
  await passLoading();
  await clearScreen();
  HEROES[hero]();
  // Has to come before the copy, which reads the browser's storage and not the records in memory.
  Storage.write();
  return { ...localStorage };
}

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
  // Must be handled before passLoading, which waits for this very panel to close.
  if (name === Panels.PanelLoading) {
    await until(() => ViewManager.getPanelByViewName(Panels.PanelLoading)?.isResourceLoaded());
    return step(0.6);
  }
  await passLoading();
  await clearScreen();

  const scene = scenes.get(name);
  if (scene) await scene();
  else if (name.startsWith('ui://')) await showComponent(name);
  else openByName(name);
  await step(1);
}
