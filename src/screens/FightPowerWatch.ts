import { Storage } from '@/foundation/Storage';
import { mgrRole } from '@/systems/mgrRole';
import { mgrTip } from '@/ui/tips/mgrTip';

/** Announces each change of the hero's fight power, whatever caused it. */
export class FightPowerWatch {
  private curFightPower = -1;
  private seenChanges = -1;

  /** The first call only takes note of the power. Summing it takes long, and whatever enters it is stored. */
  update(bandTop?: number): void {
    if (this.seenChanges === Storage.changeCount) return;
    this.seenChanges = Storage.changeCount;

    const power = mgrRole.calcFightPower(mgrRole.getBatchData());
    if (this.curFightPower >= 0 && power !== this.curFightPower)
      mgrTip.showFightPower(this.curFightPower, power, bandTop);
    this.curFightPower = power;
  }
}
