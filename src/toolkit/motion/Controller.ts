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

  /** An index without a page changes nothing. */
  set selectedIndex(index: number) {
    if (index === this.#index || this.pages[index] === undefined) return;
    this.#index = index;
    for (const listener of this.#listeners) listener();
  }

  get selectedPage(): string {
    return this.pages[this.#index] ?? '';
  }

  /** A name without a page changes nothing. */
  set selectedPage(page: string | number | boolean) {
    this.selectedIndex = this.pages.indexOf(String(page));
  }

  hasPage(page: string): boolean {
    return this.pages.includes(page);
  }

  onChange(listener: () => void): void {
    this.#listeners.push(listener);
  }
}
