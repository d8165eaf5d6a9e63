import type { HeadlessWorld } from '@/engine/headless/HeadlessWorld';

/** Stands between a game without a screen and its files, and can lose or delay each of them. */
export class Network {
  /** Each file whose name matches fails the first time that it is asked for. */
  losesOnce: RegExp | null = null;
  readonly lost = new Set<string>();
  delaySeconds = 0;

  constructor(private readonly world: HeadlessWorld) {
    const { read, readPicture, installFont } = world.files;
    world.files.read = (file, done) => this.carry(file, () => read(file, done), done);
    world.files.readPicture = (file, done) => this.carry(file, () => readPicture(file, done), done);
    world.files.installFont = (face, done) => this.carry(face.file, () => installFont(face, done), done);
  }

  private carry(file: string, deliver: () => void, fail: (error: Error, nothing: null) => void): void {
    const isLost = this.losesOnce?.test(file) && !this.lost.has(file);
    if (isLost) this.lost.add(file);
    const answer = isLost ? () => fail(new Error(`${file} was lost`), null) : deliver;
    this.world.clock.setTimeout(answer, 1000 * this.delaySeconds);
  }
}
