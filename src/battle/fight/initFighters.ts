import { registerComponents } from '@/engine/prefab/componentRegistry';
import { FighterBody } from './damage/FighterBody';
import { CombatEntry } from './entries/CombatEntry';

/** Readies what fighters share, for a first launch or a restart. */
export function initFighters(): void {
  registerComponents({ FighterBody });
  CombatEntry._UUID_ = 1;
}
