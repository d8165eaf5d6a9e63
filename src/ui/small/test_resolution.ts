/*
 * Logs key presses and releases from start until the component is destroyed. Separately, it can
 * fit the current frame with the configured limits, apply the result to the screen and write the
 * figures into a label.
 */
import { Component } from '@/engine/Component';
import type { Sprite } from '@/engine/draw/Sprite';
import { input } from '@/engine/input/input';
import { screen } from '@/engine/screen';
import type { Label } from '@/engine/text/Label';
import { Global } from '@/foundation/Global';
import { ResolutionAdapterMode } from '@/foundation/GlobalBase';
import { log } from '@/foundation/log';
import { Tools } from '@/foundation/Tools';
import { fitResolution } from '@/ui/screen/resolution';

/** A developer's probe: logs the keys, and shows how the screen is fitted. */
export class test_resolution extends Component {
  labelInfo: Label | null = null;
  spriteImage: Sprite | null = null;

  override start(): void {
    log.log('test_resolution.start');
    input.on('key-down', this.logKey, this);
    input.on('key-up', this.logKey, this);
  }

  override onDestroy(): void {
    // Takes the same function and target as the call to on, or the listener would outlive the
    // component.
    input.off('key-down', this.logKey, this);
    input.off('key-up', this.logKey, this);
  }

  updateResulation(): void {
    const config = Global.RESOLUTION_CONFIG;
    const { frameSize } = screen;
    // With a minimum of 720 by 1280, a frame of 1080 by 2400 counts as tall and gives a full size
    // of 720 by 1600.
    const { width, height, fullWidth, fullHeight, policy } = fitResolution(config, frameSize.width, frameSize.height);
    screen.setDesignResolution(width, height, policy);
    // The resolution is already applied here; a missing label only skips the report.
    if (!this.labelInfo) return;

    // Values are matched by position: four pairs of numbers, then the mode's name.
    const info = Tools.format(
      '分辨率信息：\n设备分辨率：%d*%d\n有效分辨率：%d*%d\n适配分辨率:%d*%d\n实际分辨率：%d*%d\n适配方案：%s',
      ...[frameSize.width, frameSize.height, config.minWidth, config.minHeight, width, height, fullWidth, fullHeight],
      ResolutionAdapterMode[config.adapterMode],
    );
    this.labelInfo.string = info ?? '';
  }

  private logKey(event: object): void {
    log.warn(event);
  }
}
