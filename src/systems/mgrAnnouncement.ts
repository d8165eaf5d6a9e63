import { db } from '@/config/db';
import { buildSettings } from '@/foundation/buildSettings';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { TimeVersion } from '@/foundation/record/TimeVersion';
import { mgrRole } from './mgrRole';

/** Shows each announcement once. Its record also carries the version's time, which the cloud save checks. */
export class mgrAnnouncement extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrAnnouncement';

  private static announcementVersionId = '';

  static override onLoad(): void {
    super.onLoad();
    this.loadRecord();
  }

  static override loadRecord(): void {
    this.announcementVersionId = this.readRecord({ announcementVersionId: '' }).announcementVersionId;
  }

  static override saveRecord(): void {
    const { time } = TimeVersion;
    const commitTime = buildSettings.isCommitKnown ? time : undefined;
    // Earlier versions check `gameVersion`.
    this.writeRecord({ announcementVersionId: this.announcementVersionId, gameVersion: time, commitTime });
  }

  /** Uses up the newest announcement, and tells whether to show it: to a new player it is no news. */
  static canPopAnnouncement(): boolean {
    const [newest] = Object.keys(db.get_announcement_db());
    if (!newest || newest === this.announcementVersionId) return false;
    this.announcementVersionId = newest;
    this.saveRecord();
    return mgrRole.getLevel() > 1;
  }
}
