/*
 * Lets go of the stick, raises the running flag and registers the component classes under their
 * own names, so that prefabs can refer to them.
 */
import { registerComponents } from '@/engine/prefab/componentRegistry';
import { FollowSoldier } from './arena/FollowSoldier';
import { Hero } from './arena/Hero';
import { SquareEdge } from './arena/SquareEdge';
import { StageCamera } from './arena/StageCamera';
import { StageGame } from './arena/StageGame';
import { restJoystick, StageConfig } from './StageConfig';

export function initSideGame(): void {
  restJoystick();
  StageConfig.isGameRunning = true;
  registerComponents({ StageGame, StageCamera, Hero, FollowSoldier, SquareEdge });
}
