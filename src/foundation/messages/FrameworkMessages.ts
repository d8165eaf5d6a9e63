/** The payload of each of the framework's own messages; `undefined` where there is none. */
export interface FrameworkMessages {
  DEBUG_KEY_DOWN: unknown;
  FOLLOW_STATE_CHANGED: { type: number; state: number };
  VIDEO_RECORDER_STATUS_CHANGED: { status: number; originStatus: number };
  GUIDE_DISABLE_ALL: undefined;
  ITEM_AMOUNT_CHANGED: { itemId: string; amountDelta: number };
  RECORD_RESET: undefined;
  NATIVE_CALLBACK: { responseData: unknown };
  VIEW_MANAGER_VIEW_OPEN: { view: object; viewName: string };
  VIEW_MANAGER_VIEW_CLOSE: { view: object; viewName: string };
  VIEW_MANAGER_BUTTON_CLICK: { viewName: string; buttonVarName: string };
  VIEW_MANAGER_RESULATION_CHANGED: undefined;
  SHOW_MSG_TIP: string;
}
