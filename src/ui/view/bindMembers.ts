/*
 * Connects a view's fields to the controllers, transitions and objects of its component tree. The
 * tree is first gathered by name into three maps; each entry of the binding map is then looked up
 * in the map that its kind selects. A name that is not found is logged and binding goes on with
 * the next entry. An object whose click method exists on the view also gets a listener, which
 * passes accepted clicks to ViewManager before the view.
 */
import { world } from '@/engine/world';
import { log } from '@/foundation/log';
import { UiButton } from '@/toolkit/components/UiButton';
import { UiComponent } from '@/toolkit/components/UiComponent';
import type { GEvent } from '@/toolkit/input/GEvent';
import { Controller } from '@/toolkit/motion/Controller';
import { Transition } from '@/toolkit/motion/Transition';
import type { UiObject } from '@/toolkit/objects/UiObject';
import { FguiScaleButton } from '@/ui/touch/FguiScaleButton';
import { ViewManager } from '@/ui/ViewManager';
import { type Binding, bindingsOf } from './defineView';
import type { FguiView } from './FguiViewBase';

interface Names {
  controllers: Map<string, Controller>;
  transitions: Map<string, Transition>;
  objects: Map<string, UiObject>;
}

/** Fills a view's fields with what its binding map names, and wires its clicks. */
export function bindMembers(view: FguiView): void {
  const names = namesIn(view);
  for (const binding of bindingsOf(view)) {
    if (binding.kind === Transition) bindMotion(view, binding, names.transitions, 'transition');
    else if (binding.kind === Controller) bindMotion(view, binding, names.controllers, 'controller');
    else bindObject(view, binding, names.objects);
  }
}

/** The name of the method that a click on this member calls, when the member is of a kind that takes clicks. */
export function clickHandlerOf({ field, kind, handler }: Binding): string | null {
  // The field buttonClose gives onClickButtonClose, unless its entry names a handler. A field that
  // begins with 'button' takes clicks whatever its kind.
  if (kind !== UiButton && !field.startsWith('button')) return null;
  return handler ?? `onClick${field[0].toUpperCase()}${field.slice(1)}`;
}

/** Depth first, so that a later name wins. The inside of a registered widget is left to that widget. */
export function namesIn(component: UiComponent, found?: Names): Names {
  const names = found ?? { controllers: new Map(), transitions: new Map(), objects: new Map() };
  for (const controller of component.controllers) names.controllers.set(controller.name, controller);
  for (const transition of component.transitions) names.transitions.set(transition.name, transition);
  for (const child of component.children) {
    // A registered widget is itself entered here, so a view can bind it although its inside is
    // skipped.
    names.objects.set(child.name, child);
    if (child instanceof UiComponent && !isRegisteredWidget(child)) namesIn(child, names);
  }
  return names;
}

function isRegisteredWidget(component: UiComponent): boolean {
  const type = component.constructor;
  // `in` also finds inherited statics, so a class that extends the result of defineView is
  // recognised by the VIEW_NAME it inherits.
  return 'VIEW_NAME' in type && ViewManager.isCustomViewName(String(type.VIEW_NAME));
}

function bindMotion(view: FguiView, { name, field, kind }: Binding, found: Map<string, object>, what: string): void {
  if (!found.has(name)) log.warn(`ViewBase._loadResource ${what} not found!`, name, kind.name);
  // A missing motion sets the field to null, whereas bindObject leaves the field of a missing
  // object untouched.
  Reflect.set(view, field, found.get(name) ?? null);
}

function bindObject(view: FguiView, binding: Binding, objects: Map<string, UiObject>): void {
  const object = objects.get(binding.name);
  if (!object) {
    log.warn('ViewBase._loadResource com not found!', binding.name, binding.kind.name);
    return;
  }

  const handlerName = clickHandlerOf(binding);
  // Looked up once, at binding: a method put on the view later is not picked up. Without a method
  // the object is still stored, just without a listener.
  const handler: unknown = handlerName && Reflect.get(view, handlerName);
  if (typeof handler === 'function') listenToClicks(view, binding.field, object, event => handler.call(view, event));
  Reflect.set(view, binding.field, object);
}

function listenToClicks(view: FguiView, field: string, object: UiObject, handler: (event: GEvent) => void): void {
  const isButton = object instanceof UiButton;
  let _lastClickTime = Number.NEGATIVE_INFINITY;
  object.onClick(event => {
    const now = world.clock.elapsed();
    // The interval is in seconds, the clock in milliseconds. With 0.5, a click 300 ms after the
    // last accepted one is dropped; as that leaves _lastClickTime alone, one at 600 ms passes. An
    // interval of 0 lets every click through.
    if (object.clickInterval > 0 && now - _lastClickTime < object.clickInterval * 1000) return;
    _lastClickTime = now;

    ViewManager.onButtonClick(view, field);
    handler(event);
    // Other clickables have already sounded, when the finger went down.
    if (isButton) ViewManager.triggerButtonClickSound();
  });

  if (!(object instanceof UiComponent)) object.touchable = true;
  if (!isButton) object.node.addComponent(FguiScaleButton);
}
