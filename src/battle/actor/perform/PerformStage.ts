import type { Camera } from '@/engine/Camera';
import type { Node } from '@/engine/Node';
import type { Actor } from '../Actor';
import type { Battle } from '../Battle';
import type { EffectParam } from '../effects/EffectParam';
import type { Point } from '../Point';

export interface DitheringInfo {
  interval: number;
  rangeX: number;
  rangeY: number;
  count: number;
}

/** What a cutscene may ask of the battle it plays in. */
export interface PerformStage extends Pick<Battle, 'getPathPointData'> {
  readonly root: Node;
  readonly camera: Camera;
  /** The screen shake, while there is one. */
  ditheringInfo: DitheringInfo | null;
  /** Where the camera was before its first move. */
  cameraOldPos: Point | null;
  bInManualCamera: boolean;
  cameraFollowTarget: Actor | null;

  moveCameraToPoint(point: Point, seconds: number, onArrived: () => void): void;
  convertRoomRatioToOrthoHeight(ratio: number): number;
  addEffect(param: EffectParam): Actor;
  addNpcDialogue(actor: Actor, offset: Point, text: string, life: number): void;
  fadeOutNpc(actor: Actor, seconds: number, onFaded: () => void): void;
  triggerPlotFunc(name: string, delay: number, onDone: () => void): void;
}
