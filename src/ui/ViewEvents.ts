/*
 * Connects views with code that knows them only by address. A view reports an event here; the
 * handlers registered for its name are matched and called, and for opening, closing and button
 * clicks a general message follows. Searches run the other way: a message named after the view
 * type carries a locator and an empty list, and whoever answers adds nodes to that list. The
 * handler table is static and shared with the subclasses.
 */
import type { Component } from '@/engine/Component';
import { Vec2 } from '@/engine/math/Vec2';
import type { Node } from '@/engine/Node';
import { BaseMsg } from '@/foundation/BaseMsg';
import { log } from '@/foundation/log';
import { MsgHandler } from '@/foundation/MsgHandler';
import { UiObject } from '@/toolkit/objects/UiObject';
import { findNodeMessage } from './address/answerNodeSearches';
import { type ViewEventCaller, ViewEventHandler } from './address/ViewEventHandler';
import { ViewLocator } from './address/ViewLocator';
import type { IView } from './view/IView';

/** The side of the view manager that speaks in addresses: what views report, and where their members are. */
export class ViewEvents {
  /** Logs every event with its addresses, which helps when writing tutorial steps. */
  static bDebugEvent = false;
  /**
   * Keyed by the handler's root type, which is compared with the view's viewName. Each set keeps
   * the order of registration.
   */
  protected static readonly allEventHandlers = new Map<string, Set<ViewEventHandler>>();

  static onViewOpen(view: IView): void {
    this.triggerViewEvent(view, null, 'open');
    MsgHandler.sendMsg(BaseMsg.VIEW_MANAGER_VIEW_OPEN, { view, viewName: view.viewName });
  }

  static onViewClose(view: IView): void {
    this.triggerViewEvent(view, null, 'close');
    MsgHandler.sendMsg(BaseMsg.VIEW_MANAGER_VIEW_CLOSE, { view, viewName: view.viewName });
  }

  static onButtonClick(view: IView, buttonVarName: string): void {
    this.triggerViewEvent(view, buttonVarName, 'click');
    MsgHandler.sendMsg(BaseMsg.VIEW_MANAGER_BUTTON_CLICK, { viewName: view.viewName, buttonVarName });
  }

  /** Calls the matching handlers, the latest first. They may register and remove handlers meanwhile. */
  static triggerViewEvent(view: IView, varname: string | null, event: string): void {
    // Logged before the lookup, so events that nobody handles show up too.
    if (this.bDebugEvent) logEvent(view, varname, event);
    const handlers = this.allEventHandlers.get(view.viewName);
    if (!handlers) return;

    // The loop runs over a copy, so a handler registered by a callback waits for the next event.
    // The has() check skips one that an earlier callback removed, or that was dropped just above
    // because its caller is no longer valid.
    for (const handler of [...handlers].reverse()) {
      if (handler.caller?.bCallerValid === false) handlers.delete(handler);
      if (handlers.has(handler) && handler.match(view, varname, event)) handler.triggerCallback();
    }
  }

  /**
   * An address that cannot be parsed registers nothing. Registering the same address twice makes
   * two handlers, and both are called.
   */
  static registerViewEvent(url: string, callback: () => void, caller: ViewEventCaller | null = null): void {
    const handler = ViewEventHandler.fromUrl(url);
    if (!handler) return;

    handler.callback = callback;
    handler.caller = caller;
    const handlers = this.allEventHandlers.get(handler.rootType) ?? new Set();
    this.allEventHandlers.set(handler.rootType, handlers.add(handler));
  }

  /** Without a caller, removes everybody's handlers of the address. */
  static unregisterViewEvent(url: string, caller?: ViewEventCaller): void {
    for (const handlers of this.allEventHandlers.values()) {
      for (const handler of handlers) {
        // The address is compared as text, so it must be spelled exactly as it was when
        // registered.
        if (handler.url === url && (!caller || handler.caller === caller)) handlers.delete(handler);
      }
    }
  }

  /** The nodes of all views that match, in the order in which the views were made. */
  static findAllMatchNodes(address: ViewLocator | string): Node[] {
    const locator = typeof address === 'string' ? ViewLocator.fromUrl(address) : address;
    if (!locator) {
      log.warn('ViewManager.findAllMatchNodes locator not found.', address);
      return [];
    }

    const result: Node[] = [];
    // The list is returned right after the message is sent, so only answers given during sendMsg
    // count.
    MsgHandler.sendMsg(findNodeMessage(locator.rootType), { locator, result });
    return result;
  }

  static findNode(address?: ViewLocator | string | null): Node | null {
    return address ? (this.findAllMatchNodes(address).at(0) ?? null) : null;
  }

  /**
   * Takes the first match of each address and leaves out addresses without one, so the result can
   * be shorter than the input and its indexes need not line up.
   */
  static findNodes(addresses: readonly (ViewLocator | string)[]): Node[] {
    return addresses.flatMap(address => this.findNode(address) ?? []);
  }

  static findComponent<Kind extends Component>(
    address: ViewLocator | string | null | undefined,
    kind: abstract new () => Kind,
  ): Kind | null {
    return this.findNode(address)?.getComponent(kind) ?? null;
  }

  /**
   * Gives a new zero vector when nothing is found, which looks the same as an object at the
   * origin.
   */
  static findGObjGlobalPos(address: ViewLocator | string): Vec2 {
    const node = this.findNode(address);
    return (node && UiObject.of(node)?.localToGlobal()) ?? new Vec2();
  }
}

function logEvent(view: IView, varname: string | null, event: string): void {
  // A title in the context replaces the view's own, because the context is spread last.
  const filter = { title: Reflect.get(view, 'title'), ...view.context };
  const eventUrl = new ViewEventHandler(view.viewName, filter, varname, event).toUrl();
  const viewUrl = new ViewLocator(view.viewName, filter, varname ? [varname] : null).toUrl();
  log.log('onViewEvent:', eventUrl, viewUrl);
}
