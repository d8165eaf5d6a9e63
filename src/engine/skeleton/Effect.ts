import { Skeleton } from './Skeleton';

/** One effect that plays whenever its node comes alive: sparks, a glow, a trail. It loops if it was made to. */
export class Effect extends Skeleton {
  /** Its name in the file; the first, when empty. */
  effect = '';

  get isPlaying(): boolean {
    return this.current !== null && !this.current.hasEnded;
  }

  /** From the start. */
  play(name = this.effect): void {
    this.effect = name;
    const data = this.skeletonData;
    const chosen = name || data?.animations[0]?.name;
    if (data && chosen) this.setAnimation(chosen, typeof data.findAnimation(chosen)?.loopStart === 'number');
  }

  stop(): void {
    this.clearAnimation();
  }

  override onEnable(): void {
    this.play();
  }
}
