import { world } from '@/engine/world';
import { FrameworkAdapter } from '@/foundation/FrameworkAdapter';
import { log } from '@/foundation/log';

const TEXT = '本机的存档无法读取，已另行备份。\n若没有云存档，游戏将从头开始。';

/** Tells the player, once, that his stored record couldn't be read. It stays due through restarts until he has seen it. */
export class LossNotice {
  private readonly key: string;
  private bDue: boolean;

  constructor(recordKey: string) {
    this.key = `${recordKey}_lost`;
    this.bDue = world.storage.getItem(this.key) !== null;
  }

  raise(): void {
    this.bDue = true;
    try {
      world.storage.setItem(this.key, '1');
    } catch (error) {
      log.warn('The loss of the save record could not be noted.', error);
    }
  }

  /** Runs `next` at once when there is nothing to tell. */
  tell(next: () => void): void {
    if (!this.bDue) {
      next();
      return;
    }
    FrameworkAdapter.TipManager_alertPrompt('提示', TEXT, '确定', () => {
      this.bDue = false;
      world.storage.removeItem(this.key);
      next();
    });
  }
}
