import type { Node } from '@/engine/Node';
import type { UiRoot } from './components/UiRoot';
import type { UiObject } from './objects/UiObject';

/** Something that moves with the frames. */
export interface Ticking {
  tick(seconds: number): void;
}

/** What all UI objects share. It lies apart from the root so that base classes need not import their subclass. */
export const stage: { root: UiRoot | undefined; ticking: Set<Ticking> } = { root: undefined, ticking: new Set() };

/** Only UI objects own nodes. */
const isUiObject = (owner: object | undefined): owner is UiObject => owner !== undefined;

export const ownerOf = ({ owner }: Node) => (isUiObject(owner) ? owner : undefined);

const due: Ticking[] = [];

/** Moves everything on by one frame. What starts meanwhile waits for the next. */
export function tickStage(seconds: number): void {
  due.length = 0;
  for (const mover of stage.ticking) due.push(mover);
  for (const mover of due) {
    if (stage.ticking.has(mover)) mover.tick(seconds);
  }
}
