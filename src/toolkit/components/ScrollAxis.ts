/** The share of its speed that a glide keeps after one second. */
const GLIDE_DRAG = 0.06;
/** The share of the way to its goal that is left after one second. */
const APPROACH = 0.000_002;
const RESTING_SPEED = 12;
/** Beyond an end the content follows the finger only by this share. */
const STRETCH = 0.4;

/** The motion of a scroll pane along one axis. */
export class ScrollAxis {
  position = 0;
  /** The last position at which the content still fills the view. */
  limit = 0;
  speed = 0;
  goal: number | undefined;

  constructor(readonly enabled: boolean) {}

  get canScroll(): boolean {
    return this.enabled && this.limit > 0;
  }

  /** How far it is pulled beyond an end: negative before the start. */
  get overshoot(): number {
    return this.position - this.clamp(this.position);
  }

  get isMoving(): boolean {
    return this.speed !== 0 || this.goal !== undefined || this.overshoot !== 0;
  }

  clamp(position: number): number {
    return this.enabled ? Math.min(Math.max(position, 0), this.limit) : 0;
  }

  halt(): void {
    this.speed = 0;
    this.goal = undefined;
  }

  moveTo(position: number, animate: boolean): void {
    this.halt();
    if (animate) this.goal = this.clamp(position);
    else this.position = this.clamp(position);
  }

  /** Follows a finger that would have brought free content to `wanted`. */
  dragTo(wanted: number): void {
    if (!this.canScroll) return;
    const inside = this.clamp(wanted);
    this.position = inside + (wanted - inside) * STRETCH;
  }

  glide(seconds: number): void {
    if (this.speed !== 0) {
      this.position += this.speed * seconds;
      this.speed *= (this.overshoot === 0 ? GLIDE_DRAG : APPROACH ** 3) ** seconds;
      if (Math.abs(this.speed) < RESTING_SPEED) this.speed = 0;
      if (this.overshoot === 0) return;
    }
    const goal = this.clamp(this.goal ?? this.position);
    this.position = goal + (this.position - goal) * APPROACH ** seconds;
    if (this.speed === 0 && Math.abs(this.position - goal) < 0.5) this.moveTo(goal, false);
  }
}
