import { Const, DEBUG_BUILD } from '@/config/Const';
import { WillResetRecordManager } from '@/foundation/managers/WillResetRecordManager';
import { DebugKeys } from './DebugKeys';
import { materialEntries } from './materialEntries';
import { openMenu } from './menus';
import { RecordClipboard } from './RecordClipboard';
import { testEntries } from './testEntries';

/**
 * The makers' toolbox. It stores nothing: its switches, which the battle reads from `battleDebug`, last until the
 * game starts again, through any reset or import of the record.
 */
export class mgrDebug extends WillResetRecordManager {
  static override readonly RECORD_KEY = 'mgrDebug';

  private static keys: DebugKeys;
  private static clipboard: RecordClipboard;

  static override init(): void {
    super.init();
    this.keys = new DebugKeys();
    this.clipboard = new RecordClipboard();
    Const.GAME_LAYER_DEBUG = DEBUG_BUILD;
    Const.FIGHT_LOG_DEBUG = DEBUG_BUILD;
    Const.DETECTION_DEBUG = DEBUG_BUILD;
  }

  static override onLoad(): void {
    super.onLoad();
    this.keys.listen();
    this.clipboard.listen();
  }

  static showDebugEnters(): void {
    openMenu('测试入口', testEntries(this.clipboard));
  }

  /** The menu of those who record promotional videos. */
  static showDouyinMaterialEntries(): void {
    openMenu('游戏内', materialEntries());
  }
}
