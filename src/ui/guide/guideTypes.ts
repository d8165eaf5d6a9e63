export enum MaskType {
  none,
  black_holeCanClick,
  black_blockAll,
  white_holeCanClick,
  white_blockAll,
}

/** The finger of a step: none, one that taps, or one that drags from the first target to the second. */
export enum GuideType {
  talk,
  click,
  drag,
}

export enum GuideState {
  idle = 1,
  stepWaitStart,
  stepWaitNode,
  stepRunning,
  stepCompleted,
  completed,
}

export interface GuideOverlayContext {
  id: number;
  stepIndex: number;
  maskType: MaskType;
  guideType: GuideType;
  /** View addresses of the targets. */
  ndoeUrls: readonly string[];
  /** View address of the camera that shows targets outside the user interface. */
  cameraUrl?: string;
  nodeAreaExt?: readonly number[];
  /** A positive second value moves the area up. */
  nodeAreaOffset?: readonly number[];
  tipContent?: string;
  tipDir?: string;
  tipOffset?: { x: number; y: number } | null;
  soundUrl?: string;
  /** View addresses of what the tip speaks of, so that it does not cover them. */
  aboutUrls?: readonly string[];
  /** For so many seconds the player sees what has just happened, without a mask. */
  delay?: number;
  guideData?: object;
}
