import type { Painter } from '../draw/Painter';
import { Renderer } from '../draw/Renderer';
import { Node } from '../Node';
import { world } from '../world';
import { Figure } from './Figure';
import type { Attachment, SkeletonData } from './SkeletonData';
import { Track } from './Track';
import { Underlay } from './Underlay';

/** A child of the skeleton's node that follows one of the figure's sockets. */
export interface Socket {
  name: string;
  target: Node;
  behind?: boolean;
}

const FADE_SECONDS = 0.1;
/** It neither fades in nor out. */
const SUDDEN_ANIMATION = 'die';

let playCount = 0;

/** Plays the animations of a figure, or the effects of an effect file. Both are made facing right. */
export class Skeleton extends Renderer {
  timeScale = 1;
  paused = false;
  sockets: Socket[] = [];
  #data: SkeletonData | null = null;
  #figure: Figure | null = null;
  #skin = '';
  #loop = true;
  #track: Track | null = null;
  #queue: { name: string; loop: boolean }[] = [];
  #mixes: Map<string, number> | null = null;
  #onComplete: ((track: Track) => void) | null = null;
  #onEvent: ((name: string) => void) | null = null;
  #underlay: Node | null = null;

  get skeletonData(): SkeletonData | null {
    return this.#data;
  }

  /** Other data starts in its last skin, without clothes and without an animation. */
  set skeletonData(data: SkeletonData | null) {
    if (data === this.#data) return;
    this.#data = data;
    this.#figure = data?.rig ? new Figure(data.rig) : null;
    this.clearAnimation();
    this.setSkin(data?.skins.at(-1) ?? '');
  }

  get skin(): string {
    return this.#skin;
  }

  set skin(name: string) {
    this.setSkin(name);
  }

  /** A name that the data lacks changes nothing. */
  setSkin(name: string): void {
    const skin = this.#data?.findSkin(name);
    if (!skin) return;
    this.#skin = name;
    this.#figure?.setSkin(skin);
  }

  get current(): Track | null {
    return this.#track;
  }

  /** Of the running animation, and of the next that is set through `animation`. */
  get loop(): boolean {
    return this.#loop;
  }

  set loop(value: boolean) {
    this.#loop = value;
    if (!this.#track || this.#track.loop === value) return;
    this.#track.trackTime = this.#track.time;
    this.#track.loop = value;
  }

  get animation(): string {
    return this.#track?.name ?? '';
  }

  set animation(name: string) {
    if (name === '') this.clearAnimation();
    else this.setAnimation(name, this.#loop);
  }

  /** Starts from the beginning. What it replaces never completes. An unknown name changes nothing. */
  setAnimation(name: string, loop = false): Track | null {
    this.#queue.length = 0;
    return this.#begin(name, loop);
  }

  /** Plays it when the running animation next reaches its end. */
  addAnimation(name: string, loop = false): void {
    if (this.#track && !this.#track.hasEnded) this.#queue.push({ name, loop });
    else this.#begin(name, loop);
  }

  /** A figure keeps its pose; an effect vanishes. */
  clearAnimation(): void {
    this.#track = null;
    this.#queue.length = 0;
  }

  durationOf(name: string): number {
    return this.#data?.durationOf(name) ?? 0;
  }

  setMix(from: string, to: string, seconds: number): void {
    this.#mixes ??= new Map();
    this.#mixes.set(`${from}>${to}`, seconds);
  }

  /** Hears the end of a single run, and of each round of a loop. */
  setCompleteListener(listener: ((track: Track) => void) | null): void {
    this.#onComplete = listener;
  }

  /** Hears the animations' own events, such as "hit" and "shake". */
  setEventListener(listener: ((name: string) => void) | null): void {
    this.#onEvent = listener;
  }

  hasSlot(slot: string): boolean {
    return (this.#data?.rig?.slotIndex(slot) ?? -1) >= 0;
  }

  getAttachment(slot: string): Attachment | null {
    return this.#figure?.usualPicture(slot) ?? null;
  }

  /** It may come from another skeleton, and lasts through all animations. Null empties the slot. */
  setAttachment(slot: string, attachment: Attachment | null): void {
    this.#figure?.attach(slot, attachment);
  }

  /** Back to what the skin has there. */
  resetAttachment(slot: string): void {
    this.#figure?.dress(slot, undefined);
  }

  /** Replaces the pictures of the slots that the outfit names, or of the given ones among them. */
  wear(outfit: SkeletonData, slots?: readonly string[]): void {
    for (const [slot, pictures] of outfit.findSkin() ?? []) {
      if (!slots || slots.includes(slot)) this.#figure?.dress(slot, pictures);
    }
  }

  /** Draws an effect's `behind` layers under that node instead of under its own other layers. Null ends that. */
  drawBehind(figure: Node | null): void {
    this.#underlay?.destroy();
    this.#underlay = null;
    if (!figure) return;
    this.#underlay = new Node('underlay');
    this.#underlay.behindParent = true;
    this.#underlay.addComponent(Underlay).paint = painter => this.#paintUnderlay(painter);
    this.#underlay.parent = figure;
  }

  override update(seconds: number): void {
    const track = this.#track;
    if (!track || this.paused) return;
    const passed = seconds * this.timeScale;
    const from = track.trackTime;
    const to = from + passed * track.timeScale;
    track.trackTime = to;
    this.#figure?.moveTo(track.time, passed);

    for (const event of track.animation.events) {
      if (this.#track === track && track.passes(event[0], from, to)) this.#onEvent?.(event[1]);
    }
    const completes = track.roundsAt(to) > (from > 0 ? track.roundsAt(from) : 0);
    if (!completes || this.#track !== track) return;
    const next = this.#queue.shift();
    if (next) this.#begin(next.name, next.loop);
    this.#onComplete?.(track);
  }

  override lateUpdate(): void {
    if (this.#track) this.#figure?.moveTo(this.#track.time, 0);
    for (const { name, target, behind } of this.sockets) {
      if (behind) target.behindParent = true;
      this.#figure?.follow(name, target);
    }
  }

  override onDestroy(): void {
    this.drawBehind(null);
  }

  override copyFrom(original: this, copyOf: (value: unknown) => object | undefined): void {
    super.copyFrom(original, copyOf);
    this.skeletonData = original.skeletonData;
    this.skin = original.skin;
    this.sockets = original.sockets.flatMap(socket => {
      const target = copyOf(socket.target);
      return target instanceof Node ? [{ ...socket, target }] : [];
    });
    if (original.#figure) this.#figure?.dressLike(original.#figure);
    const track = original.#track && this.setAnimation(original.animation, original.loop);
    if (track) track.trackTime = original.#track?.trackTime ?? 0;
  }

  protected paint(painter: Painter): void {
    if (this.#figure) {
      this.#figure.paint(painter);
      return;
    }
    if (!this.#underlay?.activeInHierarchy) this.#paintLayers(painter, true);
    this.#paintLayers(painter, false);
  }

  #begin(name: string, loop: boolean): Track | null {
    const animation = this.#data?.findAnimation(name);
    if (!animation) {
      if (this.#data) world.log.warn(`"${this.#data.path}" has no animation "${name}"`);
      return null;
    }
    this.#figure?.play(name, this.#fadeTo(name));
    this.#loop = loop;
    this.#track = new Track(animation, loop, ++playCount % 4096);
    return this.#track;
  }

  #fadeTo(name: string): number {
    if (!this.#track) return 0;
    const from = this.#track.name;
    const isSudden = from === SUDDEN_ANIMATION || name === SUDDEN_ANIMATION;
    return this.#mixes?.get(`${from}>${name}`) ?? (isSudden ? 0 : FADE_SECONDS);
  }

  #paintUnderlay(painter: Painter): void {
    if (!this.enabledInHierarchy) return;
    if (painter.jumpTo(this.node)) {
      painter.setLook(this);
      this.#paintLayers(painter, true);
    }
    painter.leave();
  }

  /** An effect ends by itself, unless it was made to go on: then it rests on its last moment. */
  #paintLayers(painter: Painter, behind: boolean): void {
    const track = this.#track;
    if (!track || !this.#data || (track.hasEnded && track.animation.loopStart === null)) return;
    for (const layer of this.#data.layersOf(track.name)) {
      if (layer.behind === behind) layer.paint(painter, track);
    }
  }
}
