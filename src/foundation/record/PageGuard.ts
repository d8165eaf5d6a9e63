import { director } from '@/engine/director';
import { world } from '@/engine/world';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { log } from '@/foundation/log';

const SUPERSEDED_TEXT = '游戏已在另一个页面打开，本页面的进度不再保存。如需在此继续，请刷新页面。';

/**
 * Guards the save record against what browsers do: they close a page between two write ticks, and they open the
 * game twice on one storage. Each launch leaves a mark there, and only the page that left the latest one writes.
 */
export class PageGuard {
  private readonly markKey: string;
  private readonly ownMark: string | null;
  private superseded = false;

  constructor(recordKey: string, flush: () => void) {
    this.markKey = `${recordKey}_page`;
    this.ownMark = this.leaveMark();
    director.on('page-hide', flush);
  }

  /** Tells the player the first time that the answer is no. */
  mayWrite(): boolean {
    if (this.superseded) return false;
    if ((world.storage.getItem(this.markKey) ?? this.ownMark) === this.ownMark) return true;

    this.superseded = true;
    FrameworkAdapter.TipManager_alertPrompt('提示', SUPERSEDED_TEXT, '确定');
    return false;
  }

  /** Answers the mark that stands afterwards, which in a full storage is still the old one. */
  private leaveMark(): string | null {
    const launches = Number.parseInt(world.storage.getItem(this.markKey) ?? '', 10) || 0;
    try {
      world.storage.setItem(this.markKey, `${launches + 1}@${world.clock.now()}`);
    } catch (error) {
      log.warn('This page could not claim the save record.', error);
    }
    return world.storage.getItem(this.markKey);
  }
}
