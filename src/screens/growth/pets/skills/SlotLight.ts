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

interface Stages {
  /** The light stands on the slot. */
  onStop(): void;
  /** Puts the new skill into it. */
  reveal(): void;
  /** The skill has come to rest. */
  onShown(): void;
}

/** The light that shows which slot got the new skill. */
export class SlotLight {
  private run: Run | undefined;

  constructor(
    private readonly view: BoundMembers<ReturnType<typeof slotLightMembers>>,
    private readonly openSlots: readonly UiObject[],
    private readonly stages: Stages,
  ) {}

  get isRunning(): boolean {
    return this.run !== undefined;
  }

  /** For a slot that chance had no part in choosing. */
  highlight(index: number): void {
    const { stages, view } = this;
    this.shineOn(index);
    stages.onStop();
    tween(this.openSlots[index])
      .to(0.2, scaled(1.2))
      .call(stages.reveal)
      .to(0.2, scaled(1))
      .call(stages.onShown)
      .call(() => tween<UiObject>(view.movieLight).delay(1).set({ visible: false }).start())
      .start();
  }

  /** Goes round the slots and comes to rest on the target, where the icon lands. */
  runTo(target: number, icon: string): void {
    this.run = { slot: 0, target, icon, seconds: 0, secondsSinceStep: 0 };
    this.shineOn(0);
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
    this.stages.onStop();
    this.landIcon(this.openSlots[run.target], run.icon);
  }

  private shineOn(index: number): void {
    const { movieLight } = this.view;
    const { x, y } = this.openSlots[index];
    // It may still be fading from the last lesson.
    Tween.stopAllByTarget(movieLight);
    movieLight.setPosition(x, y - 4);
    movieLight.setProps({ visible: true, alpha: 1 });
  }

  private landIcon(slot: UiObject, icon: string): void {
    const { movieLight, loaderSkillIcon } = this.view;
    loaderSkillIcon.url = icon;
    loaderSkillIcon.setPosition(slot.x, slot.y - 5);
    tween<UiObject>(loaderSkillIcon)
      .delay(0.5)
      .set({ visible: true, alpha: 0.5, ...scaled(10) })
      .to(0.3, { alpha: 1, ...scaled(1) })
      .call(this.stages.reveal)
      .to(0.1, scaled(1.2))
      .to(0.1, scaled(1))
      .set({ visible: false })
      .call(this.stages.onShown)
      .call(() => tween<UiObject>(movieLight).delay(0.5).to(0.2, { alpha: 0 }).start())
      .start();
  }
}
