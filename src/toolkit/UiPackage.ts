import { JsonAsset } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { PACKAGE_FOLDER } from './address';
import { PackageItem } from './PackageItem';
import type { PackageData } from './packageData';

/** The loaded UI packages. */
export class UiPackage {
  private static readonly loaded = new Map<string, PackageData>();
  private static readonly items = new Map<string, PackageItem>();

  static reset(): void {
    this.loaded.clear();
    this.items.clear();
  }

  /** Loads a package with all that it depends on. The answer always comes later. */
  static load(name: string, done: (error: Error | null) => void): void {
    resources.load(PACKAGE_FOLDER + name, JsonAsset, error => {
      // Whoever waited for the same load and heard of it first may have removed the package again.
      if (error || this.adopt(name)) done(error);
      else this.load(name, done);
    });
  }

  static add(data: PackageData): void {
    this.loaded.set(data.name, data);
    for (const [name, component] of Object.entries(data.components)) {
      const item = new PackageItem(data, name, component);
      if (this.items.get(item.url)?.data !== component) this.items.set(item.url, item);
    }
  }

  static isLoaded(name: string): boolean {
    return this.loaded.has(name);
  }

  /** The component at an address, when its package and all that this depends on are loaded. */
  static getItemByUrl(url: string): PackageItem | undefined {
    const item = this.items.get(url);
    return item && this.adopt(item.owner.name) ? item : undefined;
  }

  /** Objects that were built from the package stay whole, and its layouts ready for the next time. */
  static remove(name: string): void {
    if (this.loaded.delete(name)) resources.release(PACKAGE_FOLDER + name);
  }

  /** Takes a package and its dependencies over from the engine's cache; false when one is not there. */
  private static adopt(name: string): boolean {
    const names = new Set([name]);
    for (const each of names) {
      const data = this.loaded.get(each) ?? resources.get(PACKAGE_FOLDER + each, JsonAsset)?.read<PackageData>();
      if (!data) return false;
      if (!this.loaded.has(each)) this.add(data);
      for (const dependency of data.dependencies) names.add(dependency);
    }
    return true;
  }
}
