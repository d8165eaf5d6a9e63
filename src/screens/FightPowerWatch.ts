import { mgrRole } from '@/systems/mgrRole';
import { mgrTip } from '@/ui/tips/mgrTip';

/** Announces each change of the hero's fight power, whatever caused it. */
export class FightPowerWatch {
  private lastPower = -1;

  /** The first call only takes note of the power. */
  update(): void {
    const power = mgrRole.calcFightPower(mgrRole.getBatchData());
    if (this.lastPower >= 0 && power !== this.lastPower) mgrTip.showFightPower(this.lastPower, power);
    this.lastPower = power;
  }
}
