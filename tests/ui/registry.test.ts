/*
 * Checks every registered view against the layout or scene it is made for, without showing it:
 * bound names, spelled-out pages and transitions, click handlers. Each check returns its faults as
 * texts, so a failing view lists its slips together. The tests share a single started game, and
 * each view's test empties the log behind it.
 */
import { beforeAll, expect, test } from 'vitest';
import { allViews, type RegisteredView } from '@/app/_AutoExportView';
import { Panels } from '@/config/Panels';
import { Node } from '@/engine/Node';
import { buildScene } from '@/engine/prefab/instantiate';
import { Prefab } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import type { UiComponent } from '@/toolkit/components/UiComponent';
import { Controller } from '@/toolkit/motion/Controller';
import { Transition } from '@/toolkit/motion/Transition';
import { ObjectFactory } from '@/toolkit/ObjectFactory';
import { UiPackage } from '@/toolkit/UiPackage';
import { ViewManager } from '@/ui/ViewManager';
import { clickHandlerOf, namesIn } from '@/ui/view/bindMembers';
import { type Binding, bindingsOf } from '@/ui/view/defineView';
import type { IView } from '@/ui/view/IView';
import type { Game } from '../../tools/headless/Game';
import { startGame } from '../../tools/headless/startGame';

let game: Game;

beforeAll(async () => {
  game = await startGame();
});

/** Builds the view's layout without running the view, so that no context is needed. */
async function layoutFaults(view: IView, address: string): Promise<string[]> {
  UiPackage.load(address.split('/')[2], () => {});
  await game.world.settle();
  const item = UiPackage.getItemByUrl(address);
  if (!item) return [`there is no component ${address}`];

  const layout = ObjectFactory.newComponent(item.data.kind);
  item.build(layout);
  const { controllers, transitions, objects } = namesIn(layout);
  const isInLayout = ({ name, kind }: Binding) => {
    if (kind === Controller) return controllers.has(name);
    if (kind === Transition) return transitions.has(name);
    // A missing object and one of the wrong kind both fail here, as `undefined` is an instance of
    // nothing.
    return objects.get(name) instanceof kind;
  };
  const faults = bindingsOf(view).flatMap(binding =>
    isInLayout(binding) ? [] : `no ${binding.kind.name} ${binding.name}`,
  );
  faults.push(...namedFaults(view, layout, controllers));
  if (!(view instanceof layout.constructor)) faults.push(`the layout is a ${item.data.kind}`);
  return faults;
}

/** The controllers, pages and transitions that the class spells out. Computed names are logged when they fail. */
function namedFaults(view: IView, layout: UiComponent, controllers: Map<string, Controller>): string[] {
  // Only the class's own text is searched, not that of its bases, and the patterns find literals
  // in double quotes and nothing else.
  const source = view.constructor.toString();
  const missing = (pattern: RegExp, isThere: (name: string, page?: string) => unknown) =>
    [...source.matchAll(pattern)].flatMap(([text, name, page]) => (isThere(name, page) ? [] : `in vain: ${text}`));
  // Where the page is computed, the first pattern captures no page and only the controller is
  // required.
  const has = (controller?: Controller, page?: string) => controller && (!page || controller.hasPage(page));
  const bound = (field: string) => controllers.get(bindingsOf(view).find(each => each.field === field)?.name ?? '');
  return [
    ...missing(/this\.setPage\("(\w+)", (?:"(.+?)"\))?/g, (name, page) => has(layout.getController(name), page)),
    ...missing(/this\.(\w+)\.selectedPage = "(.+?)";/g, (field, page) => has(bound(field), page)),
    ...missing(/this\.playTransition\("(.+?)"/g, name => layout.getTransition(name)),
  ];
}

async function sceneFaults(view: IView, path: string): Promise<string[]> {
  resources.load(path, Prefab, () => {});
  await game.world.settle();
  const prefab = resources.get(path, Prefab);
  if (!prefab) return [`there is no scene ${path}`];

  const scene = buildScene(view.viewName, prefab);
  // Only the name counts here; the kind of the node is not compared.
  return bindingsOf(view).flatMap(({ name }) => (scene.findDescendant(name) ? [] : `no node ${name}`));
}

/** A handler that is named but missing, or one that no click can reach, as after a slip in its name. */
function handlerFaults(view: IView): string[] {
  const bindings = bindingsOf(view);
  const wired = bindings.map(clickHandlerOf);
  const named = bindings.flatMap(({ handler }) => handler ?? []);
  // Reads the methods that the view's own class declares; inherited ones are left out.
  const written = Object.getOwnPropertyNames(Object.getPrototypeOf(view)).filter(name =>
    name.startsWith('onClickButton'),
  );
  // Two slips end up here: a handler that no binding calls, and one that a binding names although
  // the view has no such method.
  const idle = [...named, ...written].filter(name => !wired.includes(name) || !(name in view));
  return idle.map(name => `no click reaches ${name}`);
}

test('every name in the list of panels has its class', () => {
  expect(Object.values(Panels).filter(name => !ViewManager.isPanelViewName(name))).toEqual([]);
});

test.each(Object.entries<RegisteredView>(allViews()))('%s finds all that it binds', async (name, viewClass) => {
  const view = new viewClass();
  const address = viewClass.getResourceName();
  expect([viewClass.VIEW_NAME, view.viewName]).toEqual([name, name]);

  // A view that is itself an engine node has a scene path as its address; the rest have a package
  // address.
  const faults = view instanceof Node ? await sceneFaults(view, address) : await layoutFaults(view, address);
  // `splice(0)` takes the log entries out, so that the next view is not blamed for them. It stands
  // after the awaited build, which writes them.
  expect([...faults, ...handlerFaults(view), ...game.world.logs.splice(0).flatMap(unboundOf)]).toEqual([]);
});

/** What the widgets inside a layout said when they were built. */
function unboundOf({ text }: { text: string }): string[] {
  return /ViewBase\._loadResource|has exception|has no (controller|page|transition)/.test(text) ? [text] : [];
}
