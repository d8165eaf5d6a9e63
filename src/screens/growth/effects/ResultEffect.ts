import { ERROR_CODE } from '@/config/ERROR_CODE';
import type { UiComponent } from '@/toolkit/components/UiComponent';
import { OneShotEffect } from './OneShotEffect';

const LIFT = 50;

/** The star that tells whether an attempt has worked, a little above the middle of a dialog. */
export class ResultEffect extends OneShotEffect {
  constructor(dialog: UiComponent) {
    super('result', '2d/spine/jiesuan_d/jiesuan', dialog.container);
    this.node.setPosition(dialog.width / 2, LIFT - dialog.height / 2);
  }

  /** An attempt that was refused shows nothing. */
  play(result: ERROR_CODE | false): void {
    if (result === ERROR_CODE.SUCCESS) this.playOnce('chenggong');
    if (result === ERROR_CODE.FAILED) this.playOnce('shibai');
  }
}
