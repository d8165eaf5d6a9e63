import { Node } from './Node';

/** The root of a tree. Its nodes come alive when the director runs it. */
export class Scene extends Node {
  #launched = false;

  /** For the director. */
  launch(): void {
    this.#launched = true;
    this.refreshActivity();
  }

  protected override hangsInScene(): boolean {
    return this.#launched;
  }
}
