import { BaseMsg } from '@/foundation/BaseMsg';
import { MsgHandler, type Payload } from '@/foundation/MsgHandler';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { echoedFields } from '@/platform/bridge/SdkLink';
import { SdkBridgeTavoSDKV7 } from '@/platform/SdkBridgeTavoSDKV7';

const PLAIN_RECORD_START = '{"MAIN"';

/** Carries the whole save record to the host's clipboard and back. */
export class RecordClipboard {
  readonly bCallerValid = true;
  private isAwaitingAnswer = false;

  listen(): void {
    MsgHandler.registerListeners(this, { [BaseMsg.SDK_GET_CLIPBOARD_DATA_RESULT]: this.onClipboardData });
  }

  exportRecord(): void {
    SdkBridgeTavoSDKV7.setClipboardData(WillResetRecordManager.exportRecord());
  }

  /** The host echoes the request's mark, so that a paste on some other screen never replaces the record. */
  requestImport(): void {
    this.isAwaitingAnswer = true;
    SdkBridgeTavoSDKV7.getClipboardData(JSON.stringify({ bImportRecord: true }));
  }

  /** A text that is no record throws before anything has changed, and the bus logs it. */
  private onClipboardData({ clipboardData, userData }: Payload<'SDK_GET_CLIPBOARD_DATA_RESULT'>): void {
    if (!this.isAwaitingAnswer || echoedFields(userData).bImportRecord !== true) return;
    this.isAwaitingAnswer = false;
    if (clipboardData.startsWith(PLAIN_RECORD_START)) WillResetRecordManager.importRecord2(clipboardData);
    else WillResetRecordManager.importRecord(clipboardData);
  }
}
