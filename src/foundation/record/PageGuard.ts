import { director } from '@/engine/director';
import { world } from '@/engine/world';
import { log } from '@/foundation/log';
import { Timer } from '@/foundation/Timer';

const SUPERSEDED_TEXT = '游戏已在另一个页面打开。\n为了保护存档，本页面已停止。';
/** Seconds between two looks at the mark while nothing is written. */
const WATCH_PERIOD = 0.5;

/**
 * Guards the save record against what browsers do: they close a page between two write ticks, and they open the
 * game twice on one storage. Each launch leaves a mark there, and only the page that left the latest one goes on.
 */
export class PageGuard {
  private readonly markKey: string;
  private readonly ownMark: string | null;
  private superseded = false;

  constructor(recordKey: string, flush: () => void) {
    this.markKey = `${recordKey}_page`;
    this.ownMark = this.leaveMark();
    director.on('page-hide', flush);
    Timer.callLoop(WATCH_PERIOD, () => this.confirmLatest(), true);
  }

  /** Tells whether this is still the latest page. If not, the game ends here, since no progress could be kept. */
  confirmLatest(): boolean {
    if (this.superseded) return false;
    if ((world.storage.getItem(this.markKey) ?? this.ownMark) === this.ownMark) return true;

    this.superseded = true;
    world.page?.showStop(SUPERSEDED_TEXT, '在这里继续');
    director.halt();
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
