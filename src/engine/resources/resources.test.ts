/*
 * Runs the resource store in a headless world whose files live in a plain record, so a test can
 * add, spoil or remove one as it goes. The record, the list of reads and the world are made anew
 * before each test. A shared helper asks for a path, steps the world once and hands back the
 * answer, with null for a failure.
 */
import { beforeEach, expect, test } from 'vitest';
import { component, componentRef, instance, label, node, sprite } from '../../../content/prefabs/kit';
import { AudioSource } from '../audio/AudioSource';
import { Component } from '../Component';
import { director } from '../director';
import { Sprite } from '../draw/Sprite';
import { HeadlessWorld } from '../headless/HeadlessWorld';
import { registerComponents } from '../prefab/componentRegistry';
import { instantiate } from '../prefab/instantiate';
import { Label } from '../text/Label';
import { type Asset, type AssetKind, AudioClip, JsonAsset, Prefab } from './assets';
import type { Manifest, SpriteEntry } from './manifest';
import { resources } from './resources';
import { SpriteFrame } from './SpriteFrame';

/**
 * Two paths use this entry, so `icon` and `own` become separate sprite frames over one file.
 */
const picture: SpriteEntry = { kind: 'sprite', file: 'page.webp', frame: [0, 0, 8, 8], density: 1, size: [8, 8] };
const manifest: Manifest = {
  resources: {
    icon: picture,
    own: picture,
    table: { kind: 'json', file: 'table.json' },
    badge: { kind: 'prefab', file: 'prefabs.json', member: 'badge', needs: ['icon'] },
    'scene/town': { kind: 'scene', file: 'prefabs.json', member: 'town', needs: ['badge', 'icon', 'own'] },
    music: { kind: 'audio', takes: [{ file: 'music.mp3', seconds: 10 }], loopStart: 2, loopEnd: 8 },
  },
};
const prefabs = {
  badge: node('badge', {}, [
    sprite('icon'),
    component('Counter', { text: componentRef('count', 'Label') }),
    node('count', {}, [label('7', { fontSize: 30 })]),
  ]),
  town: node('town', {}, [instance('badge', 'sign', { x: 5 })]),
};

/**
 * Keeps what the label said at `onLoad`. It stays empty if the reference was not yet set by then,
 * which a look at `text` afterwards could not tell.
 */
class Counter extends Component {
  text: Label | null = null;
  textAtLoad = '';

  override onLoad(): void {
    this.textAtLoad = this.text?.string ?? '';
  }
}

let game: HeadlessWorld;
let files: Record<string, string>;
let reads: string[];

beforeEach(() => {
  files = { 'manifest.json': JSON.stringify(manifest), 'prefabs.json': JSON.stringify(prefabs), 'table.json': '[1]' };
  reads = [];
  const readFile = (file: string) => {
    // Noted before the check, so a failed read counts as well.
    reads.push(file);
    if (!(file in files)) throw new Error('no such file');
    return new TextEncoder().encode(files[file]);
  };
  game = new HeadlessWorld({ readFile }).start(() => registerComponents({ Counter }));
});

function load<Kind extends Asset>(path: string, kind: AssetKind<Kind>): Kind | null {
  const answers: (Kind | null)[] = [];
  resources.load(path, kind, (_, asset) => answers.push(asset));
  // An answer given within the call itself would already be in the list here.
  expect(answers).toEqual([]);
  game.step();
  expect(answers).toHaveLength(1);
  return answers[0];
}

test('a file is read once, and answers always come later', () => {
  resources.preload('table');
  expect(load('table', JsonAsset)?.json).toEqual([1]);
  expect(load('table', JsonAsset)?.json).toEqual([1]);
  expect(reads).toEqual(['manifest.json', 'table.json']);
  expect(load('icon/spriteFrame', SpriteFrame)?.width).toBe(8);
});

// The failures arise at different points: no entry, a loaded asset that isn't a `Prefab`, a read
// that throws, and JSON that doesn't parse. Each must log exactly one error.
test.each<[string, string, AssetKind, () => void]>([
  ['unknown', 'nowhere', JsonAsset, () => {}],
  ['of another kind', 'table', Prefab, () => {}],
  ['missing', 'table', JsonAsset, () => delete files['table.json']],
  ['damaged', 'table', JsonAsset, () => (files['table.json'] = '[1')],
])('a resource that is %s fails with its path, and a later try can succeed', (_, path, kind, spoil) => {
  spoil();
  expect(load(path, kind)).toBeNull();
  expect(game.logs).toEqual([{ level: 'error', text: expect.stringContaining(`"${path}"`) }]);
  files['table.json'] = '[2]';
  expect(load('table', JsonAsset)).not.toBeNull();
});

// `preload` never makes the player wait, but a `load` that joins it does, although the file is
// already on its way. Sounds are left out by their kind.
test.each<[string, boolean, () => void]>([
  ['what is needed now', true, () => resources.load('table', JsonAsset)],
  ['what is on its way already', true, () => [resources.preload('table'), resources.load('table', JsonAsset)]],
  ['what comes ahead', false, () => resources.preload('table')],
  ['a sound', false, () => resources.load('music', AudioClip)],
])('the player waits for %s: %s', (_, isAwaited, ask) => {
  ask();
  expect(resources.isAwaited).toBe(isAwaited);
  game.step();
  expect(resources.isAwaited).toBe(false);
});

// The scene and its pictures `icon` and `own` are candidates to go. `badge` is not, since it is a
// prefab, and it still needs `icon`; so only `own` goes with the scene.
test('releasing keeps what others still need', () => {
  load('scene/town', Prefab);
  resources.release('scene/town');
  const isLoaded = (path: string) => resources.get(path, SpriteFrame) !== null;
  expect([isLoaded('icon'), isLoaded('own')]).toEqual([true, false]);
  expect(load('scene/town', Prefab)).not.toBeNull();
});

test('a released picture waits for its next use until others need the room', () => {
  const loadIcon = () => load('icon', SpriteFrame)?.texture;
  const first = loadIcon();
  resources.release('icon');
  expect(resources.get('icon', SpriteFrame)).toBeNull();
  // The same texture object shows that the picture was kept, although `get` no longer knew the
  // resource.
  expect(loadIcon()).toBe(first);

  resources.release('icon');
  // Each remote picture adds to the bytes until the room is used up, which pushes out the texture
  // that nobody holds. The step lets each one arrive before the size is looked at again.
  for (let page = 0; resources.pictureBytes < resources.textures.roomBytes; page++) {
    resources.loadRemote(`http://other/${page}`, () => {});
    game.step();
  }
  expect(loadIcon()).not.toBe(first);
});

// `badge` came only as a need, so it goes in both cases. `icon` stays once it was asked for by its
// own path, even though the scene needed it too.
test.each([
  ['nothing else', false],
  ['a need that was also loaded for itself', true],
])('releasing with needs reaches all the way down, and keeps %s', (_, isAsked) => {
  load('scene/town', Prefab);
  if (isAsked) load('icon', SpriteFrame);
  resources.releaseWithNeeds(['scene/town']);
  expect([resources.get('badge', Prefab), resources.get('icon', SpriteFrame) !== null]).toEqual([null, isAsked]);
});

test('a scene is built with its nested prefabs, whose references stand before they load', () => {
  // The calls run in this order with no step between them, so the second comes while the first is
  // still loading.
  expect([director.loadScene('town'), director.loadScene('town'), director.loadScene('moon')]).toEqual([
    true,
    false,
    false,
  ]);
  game.step();
  const [sign] = director.scene.children;
  expect(sign).toMatchObject({ name: 'sign', x: 5, prefabPath: 'badge' });
  expect(sign.getComponent(Sprite)?.spriteFrame?.path).toBe('icon');
  expect(sign.getComponent(Counter)?.textAtLoad).toBe('7');

  // The copy's reference must lead to its own label, not to the one in `sign`.
  const copy = instantiate(sign);
  expect(copy.getComponent(Counter)?.text).toBe(copy.getComponentInChildren(Label));
  expect(copy.getComponentInChildren(Label)).toMatchObject({ string: '7', style: { fontSize: 30 } });
});

test('a sound keeps its time through pauses and loop points, and ends by itself', () => {
  const source = Object.assign(new AudioSource(), { clip: load('music', AudioClip), loop: true });
  source.play();
  game.advance(9);
  source.pause();
  game.advance(5);
  expect([source.playing, source.currentTime]).toEqual([false, expect.closeTo(5)]);
  // From the 5 seconds expected above, 5 remain of the clip's 10: after 4.9 it still plays, after
  // 5.1 it has ended.
  source.loop = false;
  source.play();
  game.advance(4.9);
  expect(source.playing).toBe(true);
  game.advance(0.2);
  expect(source.playing).toBe(false);
});

// The first try for `badge` fails since `whole.json` isn't there, and that failure must not be
// remembered. The second read brings the full manifest, which names no `whole` itself, so
// `nowhere` then fails without a third read.
test('what a page does not start with waits for the whole manifest, which is read until it has come', () => {
  const { table } = manifest.resources;
  resources.setManifest({ resources: { table }, whole: 'whole.json' });
  expect(load('badge', Prefab)).toBeNull();
  files['whole.json'] = files['manifest.json'];
  resources.preload('badge');
  expect(load('table', JsonAsset)?.json).toEqual([1]);
  expect([load('badge', Prefab)?.path, load('nowhere', JsonAsset)]).toEqual(['badge', null]);
  expect(reads.filter(file => file === 'whole.json')).toHaveLength(2);
});
