import { Node } from '@/engine/Node';
import { MsgHandler } from '@/foundation/MsgHandler';
import { UiList } from '@/toolkit/components/UiList';
import { UiObject } from '@/toolkit/objects/UiObject';
import type { IView } from '@/ui/view/IView';
import type { ViewLocator } from './ViewLocator';

export interface NodeSearch {
  locator: ViewLocator;
  result: Node[];
}

declare module '@/foundation/MsgHandler' {
  interface Messages {
    /** Asks every view of one name to add its matching nodes to `result`. */
    [lookup: `MSG_VIEW_MANAGER_FIND_NODE_${string}`]: NodeSearch;
  }
}

/** The bus key on which the views of one name are asked for nodes. */
export const findNodeMessage = (viewName: string) => `MSG_VIEW_MANAGER_FIND_NODE_${viewName}` as const;

/** Lets the view answer the searches for "view://" addresses for as long as it lives. */
export function answerNodeSearches(view: IView): void {
  MsgHandler.registerListener(view, findNodeMessage(view.viewName), search => onMsgViewManagerFindNode(view, search));
}

function onMsgViewManagerFindNode(view: IView, search?: NodeSearch): void {
  if (!search?.locator?.matchRoot(view)) return;

  let reached: unknown = view;
  for (const member of search.locator.paths ?? []) reached = memberOf(reached, member);
  const node = reached instanceof UiObject ? reached.node : reached;
  if (node instanceof Node && node.isValid) search.result.push(node);
}

function memberOf(owner: unknown, member: string): unknown {
  if (owner instanceof UiList) return owner.children[Number(member) || 0];
  return typeof owner === 'object' && owner !== null ? Reflect.get(owner, member) : undefined;
}
