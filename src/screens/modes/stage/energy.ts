/*
 * Works out today's remaining battle time and writes it to a bar and a label.
 */
import { Tools } from '@/foundation/Tools';
import { mgrGameStage } from '@/systems/mgrGameStage';
import type { GProgressBar } from '@/toolkit/components/GProgressBar';
import type { UiText } from '@/toolkit/text/UiText';

/** The seconds of battle that are left of today. */
export function energyLeft(): number {
  // Not clamped: more seconds used than the maximum would give a negative result.
  return mgrGameStage.getDaiyMaxEnergy() - mgrGameStage.getTodayUsedEnergy();
}

/**
 * Seconds go in: 5400 left reads as one hour and thirty minutes.
 */
export function showEnergy(bar: GProgressBar, label: UiText): void {
  const left = energyLeft();
  bar.max = mgrGameStage.getDaiyMaxEnergy();
  bar.value = left;
  label.text = Tools.formatTime(left, '剩余：%H小时%M分钟');
}
