import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';

/** Keeps the recording switch of older save records. The one in use is the recorder module's. */
export class mgrChannel extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrChannel';

  private static saved = { _userOpenVideoRecord: true };

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
  }

  static override loadRecord(): void {
    this.saved = this.readRecord({ _userOpenVideoRecord: true });
  }

  static override saveRecord(): void {
    this.writeRecord(this.saved);
  }
}
