/*
 * Marks the running user interface's transitions to keep playing, then hands the change of scene
 * to the director. Success, a load error and a refusal all end in finish, which takes the marks
 * off before it calls done.
 */
import { director } from '@/engine/director';
import type { Scene } from '@/engine/Scene';
import { log } from '@/foundation/log';
import { UiComponent } from '@/toolkit/components/UiComponent';
import { UiRoot } from '@/toolkit/components/UiRoot';
import { Transition } from '@/toolkit/motion/Transition';

export type SceneCallback = (error: Error | null, scene: Scene | null) => void;

/** Loads a scene and runs it. `done` is always called, and the transitions of the user interface play on meanwhile. */
export function switchScene(name: string, done: SceneCallback, onSwitch?: () => void): void {
  // Leaves out those that already carry the flag, since finish would otherwise clear it from them
  // too. The list is taken once, so a component added during the load is not marked.
  const marked = transitionsIn(UiRoot.inst).filter(transition => !(transition.options & Transition.KEEP_PLAYING));
  for (const transition of marked) transition.options |= Transition.KEEP_PLAYING;

  const finish: SceneCallback = (error, scene) => {
    for (const transition of marked) transition.options &= ~Transition.KEEP_PLAYING;
    if (error) log.warn('mgrScene.enterScene loadScene has error:', error);
    done(error, scene);
  };
  if (!director.loadScene(name, finish, onSwitch)) finish(new Error(`The scene "${name}" was refused.`), null);
}

function transitionsIn(component: UiComponent): Transition[] {
  const inner = component.children.flatMap(child => (child instanceof UiComponent ? transitionsIn(child) : []));
  return [...component.transitions, ...inner];
}
