import type { PackageItem } from '@/toolkit/PackageItem';
import { UiPackage } from '@/toolkit/UiPackage';

/** Counts the views that use each UI package, and releases a package with its last view. */
export class PackageReferences {
  private readonly counts = new Map<string, number>();
  /** Paths such as "fgui/base" of the packages that stay loaded. */
  readonly keptPaths = new Set<string>();

  add(item: PackageItem): void {
    for (const name of packagesOf(item)) this.counts.set(name, this.countOf(name) + 1);
  }

  remove(item: PackageItem): void {
    for (const name of packagesOf(item)) {
      const count = this.countOf(name);
      if (count === 0) continue;
      this.counts.set(name, count - 1);
      if (count === 1 && !this.keptPaths.has(`fgui/${name}`)) UiPackage.remove(name);
    }
  }

  countOf(name: string): number {
    return this.counts.get(name) ?? 0;
  }
}

function packagesOf({ owner }: PackageItem): string[] {
  return [owner.name, ...owner.dependencies];
}
