import { ResolutionPolicy } from '@/engine/screen';
import { ResolutionAdapterMode } from '@/foundation/GlobalBase';

export interface ResolutionConfig {
  minWidth: number;
  minHeight: number;
  maxWidth: number;
  maxHeight: number;
  adapterMode: ResolutionAdapterMode;
  edgeViewUrl: string;
}

/** In design units: the area in which panels are laid out, and the whole screen around it. */
export interface Resolution {
  width: number;
  height: number;
  fullWidth: number;
  fullHeight: number;
  policy: ResolutionPolicy;
}

/** The design area grows with the screen's shape; in the edge mode only up to a limit, past which screen is left over. */
export function fitResolution(config: ResolutionConfig, screenWidth: number, screenHeight: number): Resolution {
  const { minWidth, minHeight, maxWidth, maxHeight } = config;
  const isTall = screenWidth * minHeight <= screenHeight * minWidth;
  const fullWidth = isTall ? minWidth : (minHeight * screenWidth) / screenHeight;
  const fullHeight = isTall ? (minWidth * screenHeight) / screenWidth : minHeight;

  const isLimited = config.adapterMode === ResolutionAdapterMode.edge;
  if (isLimited && (fullWidth > maxWidth || fullHeight > maxHeight)) {
    const width = Math.min(fullWidth, maxWidth);
    const height = Math.min(fullHeight, maxHeight);
    return { width, height, fullWidth, fullHeight, policy: ResolutionPolicy.SHOW_ALL };
  }
  const policy = isTall ? ResolutionPolicy.FIXED_WIDTH : ResolutionPolicy.FIXED_HEIGHT;
  return { width: fullWidth, height: fullHeight, fullWidth, fullHeight, policy };
}
