import type { FontFaceEntry } from '../resources/manifest';
import { type Done, type Files, type Picture, toError } from '../world';

/** Fetches the built resources from `res/` beside the page. */
export class BrowserFiles implements Files {
  onFontInstalled = () => {};
  private readonly pending = new Set<Promise<void>>();
  private readonly installedFonts = new Set<string>();

  read(file: string, done: Done<Uint8Array>): void {
    this.answer(
      this.fetchBuffer(file).then(buffer => new Uint8Array(buffer)),
      done,
    );
  }

  readPicture(file: string, done: Done<Picture>): void {
    this.answer(this.fetchPicture(file), done);
  }

  installFont(face: FontFaceEntry, done: (error: Error | null) => void): void {
    this.answer(this.addFont(face), done);
  }

  async fetchBuffer(file: string): Promise<ArrayBuffer> {
    return (await this.fetchFile(file)).arrayBuffer();
  }

  /** Passes on the end of some work, which `whenIdle` waits for. */
  answer<Value>(work: Promise<Value>, done: Done<Value>): void {
    const ended = work
      .then(
        value => done(null, value),
        thrown => done(toError(thrown), null),
      )
      .finally(() => this.pending.delete(ended));
    this.pending.add(ended);
  }

  /** Answers whether there was anything to wait for. */
  async whenIdle(): Promise<boolean> {
    const busy = this.pending.size > 0;
    while (this.pending.size > 0) await Promise.all(this.pending);
    return busy;
  }

  private async fetchFile(file: string): Promise<Response> {
    const response = await fetch(new URL(file, new URL('res/', document.baseURI)));
    if (!response.ok) throw new Error(`${file}: status ${response.status}`);
    return response;
  }

  private async fetchPicture(file: string): Promise<Picture> {
    const blob = await (await this.fetchFile(file)).blob();
    const pixels = await createImageBitmap(blob, { premultiplyAlpha: 'premultiply' });
    return { width: pixels.width, height: pixels.height, pixels };
  }

  private async addFont({ family, file }: FontFaceEntry): Promise<void> {
    if (this.installedFonts.has(file)) return;
    document.fonts.add(await new FontFace(family, await this.fetchBuffer(file)).load());
    this.installedFonts.add(file);
    this.onFontInstalled();
  }
}
