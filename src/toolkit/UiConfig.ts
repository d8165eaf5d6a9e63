export type CacheMode = 'none' | 'bitmap' | 'char';

/** Settings that hold for all UI objects. */
export class UiConfig {
  static defaultFont = 'Arial';
  static defaultCacheMode: CacheMode = 'none';
  static linkUnderline = true;
  private static readonly families = new Map<string, string>();

  static reset(): void {
    this.defaultFont = 'Arial';
    this.defaultCacheMode = 'none';
    this.linkUnderline = true;
    this.families.clear();
  }

  static registerFont(name: string, family: string): void {
    this.families.set(name, family);
  }

  /** The family behind a font's name. A name that nobody registered is a family itself. */
  static familyOf(font: string | undefined): string {
    const name = font || this.defaultFont;
    return this.families.get(name) ?? (name.startsWith('ui://') ? this.familyOf(undefined) : name);
  }
}
