/*
 * Keeps one table from component names to classes, so that data can name a component by a string.
 * The engine's own components enter it on the first lookup, with the presence of Sprite standing
 * for the whole set.
 */
import { Camera } from '../Camera';
import type { ComponentClass } from '../Component';
import { Graphics } from '../draw/Graphics';
import { ProgressBar } from '../draw/ProgressBar';
import { Sprite } from '../draw/Sprite';
import { Effect } from '../skeleton/Effect';
import { Skeleton } from '../skeleton/Skeleton';
import { Label } from '../text/Label';
import { RichText } from '../text/RichText';

const registered: Record<string, ComponentClass | undefined> = {};

/** Lets prefabs and scenes name these components: `registerComponents({ Hero, Soldier })`. */
export function registerComponents(classes: Record<string, ComponentClass>): void {
  // A later class takes the place of an earlier one of the same name.
  Object.assign(registered, classes);
}

export function componentClassOf(name: string): ComponentClass | undefined {
  if (!registered.Sprite) {
    registerComponents({ Camera, Effect, Graphics, Label, ProgressBar, RichText, Skeleton, Sprite });
  }
  return registered[name];
}
