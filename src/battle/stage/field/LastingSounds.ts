import { mgrSound } from '@/foundation/mgrSound';

/** The sounds that last as long as a skill does. A battle that stands can't end its skills, so it silences them. */
export class LastingSounds {
  /** Whether each of them loops. */
  private readonly sounding = new Map<string, boolean>();
  private bHeld = false;

  start(soundId: string, bLoop: boolean): void {
    this.sounding.set(soundId, bLoop);
    if (!this.bHeld) mgrSound.playSound(soundId, bLoop);
  }

  stop(soundId: string): void {
    this.sounding.delete(soundId);
    mgrSound.stopEffect(soundId);
  }

  hold(): void {
    if (this.bHeld) return;

    this.bHeld = true;
    for (const soundId of this.sounding.keys()) mgrSound.stopEffect(soundId);
  }

  release(): void {
    if (!this.bHeld) return;

    this.bHeld = false;
    for (const [soundId, bLoop] of this.sounding) mgrSound.playSound(soundId, bLoop);
  }
}
