/*
 * Keeps a list of script ids in memory and in a saved record. Loading replaces the list, with an
 * empty one as the default, and each new id is saved as soon as it is added.
 */
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';

interface PerformRecord {
  playedScriptIds: string[];
}

/** Remembers which cutscene scripts were played to their end. */
export class mgrPerform extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrPerform';
  static playedScriptIds: string[] = [];

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
  }

  static override loadRecord(): void {
    this.playedScriptIds = this.readRecord<PerformRecord>({ playedScriptIds: [] }).playedScriptIds;
  }

  static override saveRecord(): void {
    this.writeRecord<PerformRecord>({ playedScriptIds: this.playedScriptIds });
  }

  static isScriptPlayed(id: string): boolean {
    return this.playedScriptIds.includes(id);
  }

  static recordScriptPlay(id: string): void {
    // An empty id, or one already listed, causes no write, so the list holds no duplicates from
    // here.
    if (!id || this.isScriptPlayed(id)) return;

    this.playedScriptIds.push(id);
    this.saveRecord();
  }
}
