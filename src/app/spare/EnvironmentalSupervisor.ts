import { log } from '@/foundation/log';

/** Where warnings about the game's surroundings go. The engine always clears the screen, so nothing needs watching. */
export class EnvironmentalSupervisor {
  static markWarning(text: string): void {
    log.warn('[EnvironmentalSupervisor.警告]', text);
  }
}
