/** What the joystick, the arena and all who fight in it share. It outlives a match. */
export const StageConfig = {
  joystick: {
    /** The player is steering. */
    work: false,
    /** The unit direction, y up. */
    x: 0,
    y: 0,
    /** How far the stick is deflected, from 0 to 1. */
    speed: 0,
  },
  /** While it is off nobody moves or decides. Animations, tweens and cooldowns go on. */
  isGameRunning: true,
};

export function restJoystick(): void {
  Object.assign(StageConfig.joystick, { work: false, x: 0, y: 0, speed: 0 });
}
