// Runs in the page: small scenes that show what the engine draws, in place of the game.

import { AudioSource } from '@/engine/audio/AudioSource';
import { startInBrowser } from '@/engine/browser/startInBrowser';
import { Camera } from '@/engine/Camera';
import type { Component, ComponentClass } from '@/engine/Component';
import { director } from '@/engine/director';
import { Graphics } from '@/engine/draw/Graphics';
import { Sprite, SpriteType } from '@/engine/draw/Sprite';
import { Layers } from '@/engine/Layers';
import { Color } from '@/engine/math/Color';
import { Node } from '@/engine/Node';
import { type Asset, type AssetKind, AudioClip } from '@/engine/resources/assets';
import { resources } from '@/engine/resources/resources';
import { SpriteFrame } from '@/engine/resources/SpriteFrame';
import { Texture } from '@/engine/resources/Texture';
import { ResolutionPolicy, screen } from '@/engine/screen';
import { Effect } from '@/engine/skeleton/Effect';
import { Skeleton } from '@/engine/skeleton/Skeleton';
import { SkeletonData } from '@/engine/skeleton/SkeletonData';
import { EditBox } from '@/engine/text/EditBox';
import { Label } from '@/engine/text/Label';
import { RichText } from '@/engine/text/RichText';
import { CTools } from '@/foundation/CTools';
import { piecesAround } from '@/toolkit/objects/polygons';
import { ViewManager } from '@/ui/ViewManager';

export { loseAndRestoreContext } from './loseContext';

/**
 * The order matters here: showPictures takes these apart by position as panel, cell, drum and bar.
 * Every path in these lists is preloaded by clearStage, and a path that loaded() is asked for must
 * have been loaded before.
 */
const PICTURES = ['art/common/panel', 'art/common/cell-blue', 'art/items/core-drum', 'art/common/bar-fill-hp'];
const FIGURES = ['hero', 'hero-plate', 'hero-tiger', 'wings-phoenix', 'monster-toad'].map(name => `skeletons/${name}`);
const EFFECTS = ['effects/skill', 'effects/hit', 'effects/rage'];
const SOUND = 'sound/choose';

/**
 * Parent of whatever add() makes. clearStage puts a new node here that hangs in the director's
 * scene, so a scene function called before it would build on a node that has no parent.
 */
let root = new Node();
/**
 * Filled by the listeners of openEditBox and never emptied, so a second edit box in the same page
 * adds to the texts of the first.
 */
const typed: string[] = [];

/**
 * Looks the asset up without waiting for it. A missing one stops the scene with its path in the
 * message, instead of passing an empty value on to a component.
 */
function loaded<Kind extends Asset>(path: string, kind: AssetKind<Kind>): Kind {
  const asset = resources.get(path, kind);
  if (!asset) throw new Error(`${path} is not loaded`);
  return asset;
}

/**
 * The node has its parent and place before the component is added, and the component's values are
 * assigned last, through its setters. As place comes after the parent in the assignment, it may
 * name another parent.
 */
function add<Kind extends Component>(
  kind: ComponentClass<Kind>,
  place: Partial<Node>,
  values: Partial<Kind> = {},
): Kind {
  const node = Object.assign(new Node(), { parent: root }, place);
  return Object.assign(node.addComponent(kind), values);
}

/** Of a picture that is red on its left and clear on its right. */
export function dataUrlOfHalfRed(width: number, height: number): string | null {
  // Four pixels of four bytes. Only the first eight bytes are set, two opaque red pixels; the
  // other two stay at zero, which is clear.
  const pixels = new Uint8Array(16);
  pixels.set([255, 0, 0, 255, 255, 0, 0, 255]);
  return CTools.toB64CustomSize(new Texture({ width: 4, height: 1, pixels }), width, height);
}

export const setGlyphPages = (width: number, height: number) => ViewManager.setLabelLetterFontSize(width, height);

function block(color: Color, place: Partial<Node>): Node {
  const graphics = add(Graphics, place, { fillColor: color });
  // Drawn around the node's origin, so x and y give the middle of the block and scaling grows it
  // evenly: a scale of 20 makes it 2000 units wide.
  graphics.rect(-50, -50, 100, 100);
  graphics.fill();
  return graphics.node;
}

export async function clearStage(): Promise<void> {
  document.getElementById('splash')?.remove();
  director.start(() => {});
  // Needs the director to have been started, as the new root goes into its scene.
  root = Object.assign(new Node(), { layer: Layers.UI_2D, parent: director.scene });
  for (const path of [...PICTURES, ...FIGURES, ...EFFECTS, SOUND, 'font/font_default']) resources.preload(path);
  // preload() is not awaited by itself; this wait is what lets loaded() find the assets
  // afterwards. Without the test hook it ends at once.
  await globalThis.vesqoraTest?.settle();
}

/** Blocks of 100 units along the top, whose colours a test can read. */
export function showBlocks(): void {
  const y = 1200;
  block(Color.RED, { x: 60, y });
  block(Color.WHITE, { x: 180, y, opacity: 128 });
  block(Color.GREEN, { x: 300, y, width: 100, height: 100, clip: true, clipRadius: 50 });
  // The inverted clip keeps what lies outside the node's box of 40, so a green frame is left
  // around an empty middle.
  block(Color.GREEN, { x: 420, y, width: 40, height: 40, clip: true, clipInverted: true });

  // A battle inside a panel: over what came before it, under what comes after.
  block(Color.RED, { x: 600, y });
  add(Camera, { x: 5000, y: 5000 }, { visibility: Layers.MAIN_GAME, orthoHeight: 1280 });
  // The camera shows two world units for each unit of the panel, hence the doubled offsets. From
  // the middle at 360, 640 the block appears at 360 + 240 = 600 and 640 + 560 = 1200, right over
  // the red one, and is 100 * 1.2 / 2 = 60 units wide. Red, blue and yellow so lie inside each
  // other with sides of 100, 60 and 20, and each stays visible only if the drawing order is right.
  block(Color.BLUE, { x: 5000 + 240 * 2, y: 5000 + 560 * 2, scaleX: 1.2, scaleY: 1.2, layer: Layers.MAIN_GAME });
  block(Color.YELLOW, { x: 600, y, scaleX: 0.2, scaleY: 0.2 });
}

/** White shapes between pixels: a disc, a turned square, a ring, a fading box, and a half-clear cover with a round hole. */
export function showShapes(): void {
  const disc = add(Graphics, { x: 100.3, y: 1180.3 });
  disc.circle(0, 0, 60);
  disc.fill();
  block(Color.WHITE, { x: 300.3, y: 1180.3, angle: 20 });
  const ring = add(Graphics, { x: 500.3, y: 1180.3 }, { strokeColor: Color.WHITE, lineWidth: 6 });
  ring.circle(0, 0, 60);
  ring.stroke();

  const light = add(Graphics, { x: 200, y: 880 }, { fadesTo: 'top' });
  light.rect(0, 0, 200, 200);
  light.fill();

  const cover = add(Graphics, { x: 0, y: 880, opacity: 128 });
  for (const points of piecesAround({ x: 50.4, y: 50.6, width: 100.2, height: 100.2 }, 40, 200, 200)) {
    cover.moveTo(points[0], points[1]);
    // A piece is a flat list of x and y in turn. The first pair went to moveTo, so the lines begin
    // at index 2: eight numbers give one moveTo and three lineTo. All pieces are gathered first
    // and filled by one call.
    for (let index = 2; index < points.length; index += 2) cover.lineTo(points[index], points[index + 1]);
  }
  cover.fill();
}

/** A red cover over the whole window, and a green border node that leaves most of its place empty. */
export function showBorder(): void {
  // Half the width of the 720 units that the other scenes are laid out for, so that a window of
  // that shape keeps room beside the design area. The red block spans -640 to 1360 across and -360
  // to 1640 upwards, past the area on all sides.
  screen.setDesignResolution(360, 1280, ResolutionPolicy.SHOW_ALL);
  block(Color.RED, { x: 360, y: 640, scaleX: 20, scaleY: 20 });
  screen.border = block(Color.GREEN, { x: 60, y: 1200 });
}

export function coverScreen(opacity: number): void {
  block(Color.BLUE, { x: 360, y: 640, scaleX: 20, scaleY: 20, opacity });
}

/** A dialog's frame over the middle. */
export function showFrame(opacity: number): void {
  // The odd sizes put the edges on half units: 360 - 300.5 = 59.5 on the left and 640 - 410.5 =
  // 229.5 at the bottom.
  const place = { x: 360, y: 640, width: 601, height: 821, opacity };
  add(Sprite, place, { spriteFrame: loaded('art/common/panel', SpriteFrame) });
}

export function hideBorder(): void {
  // The node stays assigned as the border and is only made inactive. Without a border nothing
  // happens.
  if (screen.border) screen.border.active = false;
}

export function showPictures(): void {
  const [panel, cell, drum, bar] = PICTURES.map(path => loaded(path, SpriteFrame));
  add(Sprite, { x: 360, y: 560, width: 720, height: 1120 }, { spriteFrame: panel });
  const looks: Partial<Sprite>[] = [
    { grayed: true },
    { overlay: Color.RED },
    { type: SpriteType.FILLED, fillMethod: 'radial', fillStart: 0.25, fillRange: -0.6 },
    { type: SpriteType.FILLED, fillMethod: 'vertical', fillRange: 0.5 },
  ];
  // One column for each look, at x 100, 210, 320 and 430, with the drum over the cell and both
  // drawn in the same way.
  for (const [index, look] of looks.entries()) {
    const place = { x: 100 + index * 110, y: 1020, width: 100, height: 100 };
    add(Sprite, place, { spriteFrame: cell, ...look });
    add(Sprite, place, { spriteFrame: drum, ...look });
  }
  const filled = { spriteFrame: bar, type: SpriteType.FILLED, fillRange: 0.7 };
  add(Sprite, { x: 590, y: 1050, width: 170, height: 24 }, filled);

  // The drum's sprites already exist and hold this very frame, so they have to follow it to the
  // new texture. The picture is copied to the atlas's origin, which is why the frame's old x and y
  // still fit.
  const atlas = Texture.blank(2048, 2048);
  atlas.drawTextureAt(drum.texture, 0, 0);
  drum.redirect(atlas, drum.rect.x, drum.rect.y);

  const outlined = { fontSize: 44, outlineWidth: 4, shadowY: -4 };
  add(Label, { x: 360, y: 920 }, { string: '通关奖励 Lv.128 +1.23万', color: Color.YELLOW }).setStyle(outlined);
  const prose = { font: 'Vesqora Text', wrap: true, align: 'left', verticalAlign: 'top' } as const;
  const string =
    "攻击时造成<color=#2f74e0><b>120%</b></color>伤害，<size=34>并且</size>恢复<img src='art/items/core-drum' height=30/>生命值。每次<u>升级</u>都会提高技能的伤害，最多叠加十层。";
  add(RichText, { x: 360, y: 820, width: 600, height: 110 }, { string, color: Color.fromHex('#4a2f3a') }).setStyle(
    prose,
  );
}

export function showFigures(): void {
  const figure = (name: string, x: number, animation: string, y = 450) =>
    add(
      Skeleton,
      { x, y, scaleX: 0.7, scaleY: 0.7 },
      { skeletonData: loaded(`skeletons/${name}`, SkeletonData), animation },
    );
  const knight = figure('hero', 170, 'idle');
  knight.wear(loaded('skeletons/hero-plate', SkeletonData));
  const socket = new Node();
  socket.parent = knight.node;
  knight.sockets = [{ name: 'shenti2', target: socket, behind: true }];
  // The wings are first made under the root at a scale of 0.7 and then moved to the socket. There
  // the knight's own 0.7 already applies, so their scale goes back to 1; otherwise they would
  // shrink to 0.7 * 0.7 = 0.49.
  Object.assign(figure('wings-phoenix', 0, 'idle', 35).node, { parent: socket, angle: -93, scaleX: 1, scaleY: 1 });
  figure('hero', 380, 'atk').wear(loaded('skeletons/hero-tiger', SkeletonData));
  // Replaces the 0.7 that figure() set: the toad keeps its size but is mirrored.
  Object.assign(figure('monster-toad', 590, 'move'), { overlay: Color.BLUE }).node.scaleX = -0.7;

  const caster = figure('hero', 220, 'skill1_3', 170);
  caster.node.setScale(0.4);
  const effect = (file: string, name: string, x: number) => {
    const made = add(Effect, { x, y: 170 }, { skeletonData: loaded(`effects/${file}`, SkeletonData) });
    made.play(name);
    return made;
  };
  // Made after the caster and at the same spot, so it has to be told to go behind.
  effect('rage', '', 220).drawBehind(caster.node);
  effect('skill', 'skill_01', 430).timeScale = 1.4;
}

export function openEditBox(): void {
  const box = add(EditBox, { x: 360, y: 640, width: 400, height: 60 }, { maxLength: 4 });
  box.node.on('text-changed', text => typed.push(text));
  // The prefix lets one list hold both kinds of event in the order they came, for example "ab" and
  // then "return ab".
  box.node.on('editing-return', text => typed.push(`return ${text}`));
  box.focus();
}

export const typedSoFar = () => typed;

/** No effect is to be dropped only because the machine is slow. */
function forgiveDelays(): void {
  // Read once, before the function is replaced. From then on the page's clock stands still, so any
  // delay measured with it is zero.
  const now = performance.now();
  performance.now = () => now;
}

/** Plays an effect and then a loop while the audio context is in that state, and answers which of them were started. */
export function playSounds(state: string): Promise<string[]> {
  // The browser defines state further up the prototype chain, and this property hides it. It is
  // configurable so that it can be defined again by a later call; otherwise that would throw.
  Object.defineProperty(AudioContext.prototype, 'state', { value: state, configurable: true });
  forgiveDelays();
  const started: string[] = [];
  return new Promise(resolve => {
    // Takes the place of the real start, so nothing is heard and only the kind is noted. The
    // promise is answered by the first looping source; if none is started, it stays open.
    AudioBufferSourceNode.prototype.start = function () {
      started.push(this.loop ? 'music' : 'effect');
      if (this.loop) resolve(started);
    };
    const clip = loaded(SOUND, AudioClip);
    const source = add(AudioSource, {}, { clip, loop: true });
    // Both effects are asked for before the loop, so that they can be in the list when the loop's
    // start answers. If all are started at once, it reads effect, effect, music.
    source.playOneShot(clip);
    source.playOneShot(clip);
    source.play();
  });
}

/**
 * Touches the page at these milliseconds, while its sound context runs and its clock shows these seconds. Answers when
 * the context was to be restarted, which it never is.
 */
export function restartsOfSound(touches: [milliseconds: number, clock: number][]): number[] {
  const restarts: number[] = [];
  Object.defineProperty(AudioContext.prototype, 'state', { value: 'running', configurable: true });
  AudioContext.prototype.suspend = () => {
    // The clock is the faked one, so what is noted is the time of the touch that led here. The
    // promise stays open, so whoever waits for the suspension never gets further.
    restarts.push(performance.now());
    return new Promise(() => {});
  };
  for (const [milliseconds, clock] of touches) {
    performance.now = () => milliseconds;
    Object.defineProperty(AudioContext.prototype, 'currentTime', { value: clock, configurable: true });
    // Listeners run before dispatchEvent returns, so each touch is handled while its own time and
    // clock are set.
    dispatchEvent(new Event('pointerup'));
  }
  return restarts;
}

/** Half a second of what the game's sound graph gives out, as the loudest value of each millisecond. */
export async function hear(path: string, loop: boolean, stopAfter: number): Promise<number[]> {
  forgiveDelays();
  // One channel of 24000 samples at 48000 a second: 500 milliseconds of 48 samples each, which the
  // loop at the end relies on.
  const recorder = new OfflineAudioContext(1, 24000, 48000);
  // An offline context counts as suspended until it renders, but the sound has to be started
  // before that.
  Object.defineProperty(recorder, 'state', { value: 'running' });
  const started = new Promise<void>(resolve => {
    const start = AudioBufferSourceNode.prototype.start;
    AudioBufferSourceNode.prototype.start = function (...when) {
      start.apply(this, when);
      resolve();
    };
  });
  // Whoever creates an AudioContext from here on gets the recorder, so this must come before the
  // touch and the first sound.
  globalThis.AudioContext = new Proxy(AudioContext, { construct: () => recorder });
  dispatchEvent(new Event('pointerup'));

  resources.preload(path);
  await globalThis.vesqoraTest?.settle();
  const source = add(AudioSource, {}, { clip: loaded(path, AudioClip), loop });
  source.play();
  // Rendering runs through its half second without waiting for anyone, so a source must have been
  // started before it begins.
  await started;
  // Has to be booked before rendering starts, and cannot be awaited here, as it is only answered
  // once rendering reaches that second. The source is then stopped at an exact point of the
  // recording. The time must lie within the half second, or the promise is rejected and the source
  // is not stopped.
  void recorder.suspend(stopAfter).then(() => {
    source.stop();
    return recorder.resume();
  });
  const samples = (await recorder.startRendering()).getChannelData(0);
  return Array.from({ length: 500 }, (_, index) => {
    const millisecond = samples.subarray(index * 48, (index + 1) * 48);
    // Samples swing to both sides of zero, so their distance from it counts; silence gives 0.
    return millisecond.reduce((loudest, value) => Math.max(loudest, Math.abs(value)), 0);
  });
}

void startInBrowser(() => {});
