/*
 * Defines the icons of a ready mark, with one view for each of the three kinds. The subclasses
 * differ only in their layout and the names of their two transitions; `playInTurn` in the base
 * class plays the first and then repeats the second.
 */
import { Transition } from '@/toolkit/motion/Transition';
import { CustomComponentBase } from '@/ui/view/CustomComponentBase';
import { defineView } from '@/ui/view/defineView';

const FOREVER = -1;

/** A ready mark of one kind. */
export abstract class MarkIcon extends CustomComponentBase {
  /** Springs up, then glows until it is tapped. */
  abstract playChongFinish(): void;

  protected playInTurn(finish: Transition, idle: Transition): void {
    // The idle transition may still be repeating from the last time the icon was shown, and would
    // run alongside the new entrance.
    idle.stop();
    finish.play(() => idle.play(undefined, FOREVER));
  }
}

export class CustomYinJiAttack extends defineView(MarkIcon, 'ui://game/CustomYinJiAttack', () => ({
  cc_chongneng1: Transition,
  cc_idle1: Transition,
})) {
  playChongFinish(): void {
    this.playInTurn(this.chongneng1, this.idle1);
  }
}

export class CustomYinJiDefence extends defineView(MarkIcon, 'ui://game/CustomYinJiDefence', () => ({
  cc_chongneng2: Transition,
  cc_idle2: Transition,
})) {
  playChongFinish(): void {
    this.playInTurn(this.chongneng2, this.idle2);
  }
}

export class CustomYinJiHp extends defineView(MarkIcon, 'ui://game/CustomYinJiHp', () => ({
  cc_chongneng: Transition,
  cc_idle: Transition,
})) {
  playChongFinish(): void {
    this.playInTurn(this.chongneng, this.idle);
  }
}
