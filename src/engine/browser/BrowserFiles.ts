import type { FontFaceEntry } from '../resources/manifest';
import { type Done, type Files, type Picture, toError } from '../world';
import { Decoder } from './Decoder';
import type { Downloads } from './Downloads';

const REMOTE = /^https?:/;
const GZIP_MAGIC = 0x1f;

/** Makes bytes, pictures and fonts of the built resources. */
export class BrowserFiles implements Files {
  onFontInstalled = () => {};
  private readonly pending = new Set<Promise<void>>();
  /** A few megabytes in all, and fetching them again would take longer than decoding them. */
  private readonly encodedPictures = new Map<string, ArrayBuffer>();
  private readonly decoder = new Decoder();
  private readonly installedFonts = new Set<string>();

  constructor(private readonly downloads: Downloads) {}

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

  unpackText(packed: Uint8Array<ArrayBuffer>, done: Done<string>): void {
    this.answer(this.decoder.unpackText(packed, packed[0] === GZIP_MAGIC ? 'gzip' : 'deflate'), done);
  }

  fetchBuffer(file: string): Promise<ArrayBuffer> {
    return this.downloads.fetch(file);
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

  /** Nothing waits for a picture of another server, so it gets one try. */
  private async fetchRemote(url: string): Promise<ArrayBuffer> {
    const response = await fetch(url);
    if (!response.ok) throw new Error(`${url}: status ${response.status}`);
    return response.arrayBuffer();
  }

  /** A file that was cut off on the way may pass for a whole one, so it gets a second try. */
  private async make<Made>(file: string, use: (bytes: ArrayBuffer) => Promise<Made>): Promise<Made> {
    return use(await this.fetchBuffer(file)).catch(async () => use(await this.fetchBuffer(file)));
  }

  private async fetchPicture(file: string): Promise<Picture> {
    if (REMOTE.test(file)) return this.decoder.decode(await this.fetchRemote(file));
    const held = this.encodedPictures.get(file);
    if (held) return this.decoder.decode(held);
    return this.make(file, async encoded => {
      const picture = await this.decoder.decode(encoded);
      this.encodedPictures.set(file, encoded);
      return picture;
    });
  }

  private async addFont({ family, weight, file }: FontFaceEntry): Promise<void> {
    if (this.installedFonts.has(file)) return;
    document.fonts.add(await this.make(file, bytes => new FontFace(family, bytes, { weight }).load()));
    this.installedFonts.add(file);
    this.onFontInstalled();
  }
}
