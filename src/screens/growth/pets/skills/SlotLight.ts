import { Tween, tween } from '@/engine/tween/Tween';
import { mgrSound } from '@/foundation/mgrSound';
import { UiMovieClip } from '@/toolkit/components/UiMovieClip';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import type { UiObject } from '@/toolkit/objects/UiObject';
import type { BoundMembers } from '@/ui/view/defineView';

const STEP_SECONDS = 0.2;
const LEAST_RUN_SECONDS = 2;

export const slotLightMembers = () => ({ CC_movieLight: UiMovieClip, CC_loaderSkillIcon: UiLoader });

interface Run {
  slot: number;
  target: number;
  icon: string;
  seconds: number;
  secondsSinceStep: number;
}

const scaled = (scale: number) => ({ scaleX: scale, scaleY: scale });

/** The light that shows which slot got the new skill. `reveal` puts that skill into the slot. */
export class SlotLight {
  private run: Run | undefined;

  constructor(
    private readonly view: BoundMembers<ReturnType<typeof slotLightMembers>>,
    private readonly openSlots: readonly UiObject[],
    private readonly reveal: () => void,
    private readonly onStop: () => void,
  ) {}

  get isRunning(): boolean {
    return this.run !== undefined;
  }

  /** For a slot that chance had no part in choosing. */
  highlight(index: number): void {
    this.shineOn(index);
    tween(this.openSlots[index])
      .to(0.2, scaled(1.2))
      .call(this.reveal)
      .to(0.2, scaled(1))
      .delay(1)
      .call(() => {
        this.view.movieLight.visible = false;
      })
      .start();
  }

  /** Goes round the slots and comes to rest on the target, where the icon lands. */
  runTo(target: number, icon: string): void {
    this.run = { slot: 0, target, icon, seconds: 0, secondsSinceStep: 0 };
    this.shineOn(0);
  }

  /** Cuts short what follows a stop, which would otherwise hide the next light or give its result away. */
  finish(): void {
    const { movieLight, loaderSkillIcon } = this.view;
    for (const target of [loaderSkillIcon, movieLight, ...this.openSlots]) Tween.stopAllByTarget(target);
    for (const slot of this.openSlots) slot.setScale(1, 1);
    movieLight.visible = false;
    loaderSkillIcon.visible = false;
    this.reveal();
  }

  update(dt: number): void {
    const { run } = this;
    if (!run) return;
    run.secondsSinceStep += dt;
    if (run.secondsSinceStep >= STEP_SECONDS) this.step(run);
    run.seconds += dt;
  }

  private step(run: Run): void {
    run.secondsSinceStep = 0;
    run.slot = (run.slot + 1) % this.openSlots.length;
    this.shineOn(run.slot);
    mgrSound.playSound('tick');
    if (run.seconds <= LEAST_RUN_SECONDS || run.slot !== run.target) return;

    this.run = undefined;
    this.landIcon(this.openSlots[run.target], run.icon);
    this.onStop();
  }

  private shineOn(index: number): void {
    const { x, y } = this.openSlots[index];
    this.view.movieLight.setPosition(x, y - 4);
    this.view.movieLight.setProps({ visible: true, alpha: 1 });
  }

  private landIcon(slot: UiObject, icon: string): void {
    const { movieLight, loaderSkillIcon } = this.view;
    loaderSkillIcon.url = icon;
    loaderSkillIcon.setPosition(slot.x, slot.y - 5);
    tween<UiObject>(loaderSkillIcon)
      .delay(0.5)
      .set({ visible: true, alpha: 0.5, ...scaled(10) })
      .to(0.3, { alpha: 1, ...scaled(1) })
      .call(this.reveal)
      .to(0.1, scaled(1.2))
      .to(0.1, scaled(1))
      .set({ visible: false })
      .call(() => tween<UiObject>(movieLight).delay(0.5).to(0.2, { alpha: 0 }).start())
      .start();
  }
}
