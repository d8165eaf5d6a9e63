/*
 * Ties a component's data to its address and builds components from it, working out the layout on
 * first use.
 */
import { buildComponent } from './building';
import type { UiComponent } from './components/UiComponent';
import type { ComponentData, PackageData } from './packageData';
import { resolveLayout } from './resolveLayout';

/** A component of a loaded package. */
export class PackageItem {
  readonly url: string;
  private layout: ComponentData | undefined;

  constructor(
    readonly owner: PackageData,
    readonly name: string,
    readonly data: ComponentData,
  ) {
    this.url = `ui://${owner.name}/${name}`;
  }

  build(component: UiComponent): void {
    // Resolved once and then shared by all later builds, so a build must not alter it.
    this.layout ??= resolveLayout(this.data);
    buildComponent(component, this.layout);
  }
}
