import { Emitter } from '../Emitter';
import { SkeletonData } from '../skeleton/SkeletonData';
import { fonts } from '../text/fonts';
import { type Done, type Picture, toError, world } from '../world';
import { Asset, type AssetKind, AudioClip, BytesAsset, Font, JsonAsset, Prefab } from './assets';
import { type Job, LoadCache, runAll } from './LoadCache';
import type { DataEntry, Manifest, ResourceEntry } from './manifest';
import { SpriteFrame } from './SpriteFrame';
import { Texture } from './Texture';
import { TextureCache } from './TextureCache';

export const MANIFEST_FILE = 'manifest.json';

/** Nobody waits for one: a screen is complete without its music. */
const SOUND: AssetKind = AudioClip;

/** A picture may be asked for as "path/spriteFrame". */
const plainPath = (path: string) => path.replace(/\/spriteFrame$/, '');

/** Answers `done` with what `make` makes of a loaded value, or with what it throws. */
function converting<Loaded, Made>(done: Done<Made>, make: (loaded: Loaded) => Made): Done<Loaded> {
  return (error, loaded) => {
    if (loaded === null) return done(error, null);
    let made: Made;
    try {
      made = make(loaded);
    } catch (thrown) {
      return done(toError(thrown), null);
    }
    done(null, made);
  };
}

/** All that the game ships, by path. Answers always come later, also for what is loaded and on failure. */
class Resources {
  /** How many files are fetched at a time. */
  maxConcurrency = 16;
  /** For tools that watch what the game loads, and for whoever keeps things that were made of a resource. */
  readonly events = new Emitter<{
    request: [path: string, kind: AssetKind];
    failure: [path: string];
    release: [path: string];
  }>();
  readonly textures = new TextureCache((file, done) =>
    this.throttled<Picture>(
      finish => world.files.readPicture(file, finish),
      converting(done, picture => new Texture(picture)),
    ),
  );
  private packaged: Manifest = { resources: {} };
  private replace = (packaged: Manifest) => packaged;
  private entries = new Map<string, ResourceEntry>();
  /** Nothing is released while another needs it, so what was complete once stays so. */
  private readonly complete = new WeakSet<Asset>();
  /** What was loaded for its own sake, and not only as a need. */
  private readonly asked = new Set<string>();
  /** The loads that the player waits for. */
  private readonly awaited = new Set<object>();
  private readonly queue: (() => void)[] = [];
  private readonly fetching = new Set<object>();
  private readonly assets = new LoadCache<Asset>((path, done) => this.fetchAsset(path, done));
  private readonly documents = new LoadCache<JsonAsset>((file, done) =>
    this.readFile(
      file,
      converting(done, bytes => new JsonAsset(file, JSON.parse(new TextDecoder().decode(bytes)))),
    ),
  );

  /** For the world, before the game starts. */
  setManifest(manifest: Manifest): void {
    this.packaged = manifest;
    this.overlay(packaged => packaged);
  }

  /** Lets other files take the place of the packaged ones. For the start, before anything is loaded. */
  overlay(replace: (packaged: Manifest) => Manifest): void {
    this.replace = replace;
    const manifest = replace(this.packaged);
    this.entries = new Map(Object.entries(manifest.resources));
    fonts.learn([...this.entries.values()].flatMap(entry => (entry.kind === 'font' ? entry.faces : [])));
  }

  /** What the pictures take as pixels, those that wait for their next use included. */
  get pictureBytes(): number {
    return this.textures.bytes;
  }

  has(path: string): boolean {
    return this.entries.has(plainPath(path));
  }

  /** The resources that load with this one. */
  needsOf(path: string): readonly string[] {
    const entry = this.entries.get(path);
    return (entry && 'needs' in entry && entry.needs) || [];
  }

  /** Null unless it is loaded, with all that it needs. */
  get<Kind extends Asset>(path: string, kind: AssetKind<Kind>): Kind | null {
    const asset = this.assets.get(path) ?? this.assets.get(plainPath(path));
    return asset instanceof kind && this.needsAreLoaded(asset) ? asset : null;
  }

  /** Whether the player waits for something. If he doesn't, nothing need tell him that it takes long. */
  get isAwaited(): boolean {
    return this.awaited.size > 0;
  }

  /** For what is needed now. */
  load<Kind extends Asset>(path: string, kind: AssetKind<Kind>, done?: Done<Kind>): void {
    const finish: Done<Kind> = (error, asset) => {
      this.awaited.delete(finish);
      done?.(error, asset);
    };
    if (kind !== SOUND) this.awaited.add(finish);
    this.request(path, kind, finish);
  }

  /** For what will be needed later, so that nobody waits for it yet. */
  preload(path: string, done?: Done<Asset>): void {
    this.request(path, Asset, done);
  }

  /** A picture from an http address. */
  loadRemote(url: string, done: Done<SpriteFrame>): void {
    this.textures.load(url, (error, texture) => {
      if (error) world.log.error(`Cannot load "${url}": ${error.message}`);
      world.clock.defer(() => done(error, texture && SpriteFrame.ofTexture(texture, url)));
    });
  }

  /** Forgets a resource, and the pictures that only it needed. What is on the screen stays whole. */
  release(path: string): void {
    const own = plainPath(path);
    const pictures = this.needsOf(own).filter(need => this.entries.get(need)?.kind === 'sprite');
    this.forget(new Set([own, ...pictures]));
  }

  /** Forgets resources, and all that came only because they needed it. Nothing may go on using them. */
  releaseWithNeeds(paths: string[]): void {
    for (const path of paths) this.asked.delete(path);
    this.forget(new Set([...this.withNeeds(paths)].filter(path => !this.asked.has(path))));
  }

  reset(): void {
    for (const cache of [this.assets, this.textures, this.documents, this.asked, this.awaited]) cache.clear();
    this.events.removeAllListeners();
    this.queue.length = 0;
    this.fetching.clear();
  }

  private request<Kind extends Asset>(path: string, kind: AssetKind<Kind>, done?: Done<Kind>): void {
    const own = plainPath(path);
    const finish = (error: Error | null) => {
      const asset = error ? null : this.get(own, kind);
      const failure = asset ? null : new Error(`Cannot load "${path}": ${error?.message ?? 'it is of another kind'}`);
      if (failure) world.log.error(failure.message);
      if (failure) this.events.emit('failure', own);
      if (done) world.clock.defer(() => done(failure, asset));
    };
    const { whole } = this.packaged;
    if (whole && !this.entries.has(own)) {
      // Not sooner, since it is long and the first screen can do without.
      this.documents.load(whole, (error, manifest) => {
        if (!manifest) return finish(error);
        if (whole === this.packaged.whole) {
          this.packaged = manifest.read();
          this.overlay(this.replace);
        }
        this.request(path, kind, done);
      });
      return;
    }
    this.asked.add(own);
    this.events.emit('request', own, kind);
    const jobs = [...this.withNeeds([own])].map<Job>(each => end => this.assets.load(each, end));
    runAll(jobs, finish);
  }

  /** Those that another resource needs stay. */
  private forget(candidates: Set<string>): void {
    const kept = this.withNeeds(this.assets.keys().filter(other => !candidates.has(other)));
    const keptFiles = new Set([...kept].map(other => this.fileOf(other)));
    for (const candidate of candidates) {
      if (kept.has(candidate)) continue;
      this.assets.delete(candidate);
      const file = this.fileOf(candidate);
      if (!keptFiles.has(file)) this.textures.delete(file);
      // The layouts of a UI package are small, and reading them anew takes long.
      if (!keptFiles.has(file) && this.entries.get(candidate)?.kind !== 'package') this.documents.delete(file);
      this.events.emit('release', candidate);
    }
  }

  private fileOf(path: string): string {
    const entry = this.entries.get(path);
    return entry && 'file' in entry ? entry.file : '';
  }

  private needsAreLoaded(asset: Asset): boolean {
    if (this.complete.has(asset)) return true;
    const isAlone = this.needsOf(asset.path).length === 0;
    const isComplete = isAlone || [...this.withNeeds([asset.path])].every(need => this.assets.get(need));
    if (isComplete) this.complete.add(asset);
    return isComplete;
  }

  /** Needs may run in circles, so they are gathered first and loaded side by side. */
  private withNeeds(paths: string[]): Set<string> {
    const all = new Set(paths);
    for (const path of all) {
      for (const need of this.needsOf(path)) all.add(need);
    }
    return all;
  }

  private fetchAsset(path: string, done: Done<Asset>): void {
    const entry = this.entries.get(path);
    const whenAll = (jobs: Job[], asset: Asset) => runAll(jobs, error => done(error, error ? null : asset));
    if (!entry) {
      done(new Error(`there is no resource "${path}"`), null);
      return;
    }
    switch (entry.kind) {
      case 'sprite':
        this.textures.load(
          entry.file,
          converting(done, texture => new SpriteFrame(path, texture, entry)),
        );
        break;
      case 'bytes':
        this.readFile(
          entry.file,
          converting(done, bytes => new BytesAsset(path, bytes)),
        );
        break;
      case 'audio':
        whenAll(
          entry.takes.map(
            take => finish => (world.audio ? world.audio.load(take.file, take.seconds, finish) : finish(null)),
          ),
          new AudioClip(path, entry),
        );
        break;
      case 'font':
        whenAll(
          entry.faces.map(face => finish => world.files.installFont(face, finish)),
          new Font(path, entry.faces[0].family),
        );
        break;
      default:
        this.documents.load(
          entry.file,
          converting(done, document => this.makeAsset(path, entry, document)),
        );
    }
  }

  private makeAsset(path: string, { kind, member }: DataEntry, document: JsonAsset): Asset {
    const content = member === undefined ? document.json : document.read<Record<string, unknown>>()[member];
    if (content === undefined) throw new Error(`${document.path} does not hold it`);
    const json = new JsonAsset(path, content);
    const frameOf = (picture: string) => this.get(picture, SpriteFrame);
    if (kind === 'prefab' || kind === 'scene') return new Prefab(path, json.read());
    if (kind === 'skeleton') return SkeletonData.ofFigure(path, json.read(), frameOf);
    if (kind === 'effect') return SkeletonData.ofEffects(path, json.read(), frameOf);
    return json;
  }

  private readFile(file: string, done: Done<Uint8Array>): void {
    this.throttled(finish => world.files.read(file, finish), done);
  }

  private throttled<Value>(fetch: (finish: Done<Value>) => void, done: Done<Value>): void {
    const begin = () =>
      fetch((error, value) => {
        this.fetching.delete(begin);
        this.fetchNext();
        done(error, value);
      });
    this.queue.push(begin);
    this.fetchNext();
  }

  private fetchNext(): void {
    for (const begin of this.queue.splice(0, this.maxConcurrency - this.fetching.size)) {
      this.fetching.add(begin);
      begin();
    }
  }
}

export const resources = new Resources();
