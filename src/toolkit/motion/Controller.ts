import { world } from '@/engine/world';

/** A set of named pages, one of which is chosen. The objects of its component look as that page says. */
export class Controller {
  #index = 0;
  readonly #listeners: (() => void)[] = [];

  constructor(
    readonly name: string,
    readonly pages: readonly string[],
  ) {}

  get selectedIndex(): number {
    return this.#index;
  }

  set selectedIndex(index: number) {
    this.#select(index, index);
  }

  get selectedPage(): string {
    return this.pages[this.#index] ?? '';
  }

  set selectedPage(page: string | number | boolean) {
    this.#select(this.pages.indexOf(String(page)), page);
  }

  hasPage(page: string): boolean {
    return this.pages.includes(page);
  }

  onChange(listener: () => void): void {
    this.#listeners.push(listener);
  }

  /** Asking for a page that the layout lacks is a fault, which is logged and changes nothing. */
  #select(index: number, asked: string | number | boolean): void {
    if (index === this.#index) return;
    if (this.pages[index] === undefined) {
      world.log.error(`The controller "${this.name}" has no page "${asked}", only ${this.pages.join(', ')}.`);
      return;
    }
    this.#index = index;
    for (const listener of this.#listeners) listener();
  }
}
