import { buildComponent } from './building';
import type { UiComponent } from './components/UiComponent';
import type { ComponentData, PackageData } from './packageData';

/** A component of a loaded package. */
export class PackageItem {
  readonly url: string;

  constructor(
    readonly owner: PackageData,
    readonly name: string,
    readonly data: ComponentData,
  ) {
    this.url = `ui://${owner.name}/${name}`;
  }

  build(component: UiComponent): void {
    buildComponent(component, this.data);
  }
}
