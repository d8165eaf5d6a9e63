/*
 * Dresses avatars in a headless world that reads the built files and the real tables, and checks
 * what their slots, wings and animations show. Loads finish only while the world settles, so a
 * test can look at an avatar before and after its files arrive. Setting `unreadable` makes
 * matching files fail, and one test replaces the reader to hold an answer back.
 */
import { beforeEach, expect, test } from 'vitest';
import { DbManager } from '@/config/DbManager';
import { director } from '@/engine/director';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { resources } from '@/engine/resources/resources';
import database from '../../../../content/tables/database';
import { PetAvatar } from './PetAvatar';
import { RoleAvatar } from './RoleAvatar';

let world: HeadlessWorld;
let unreadable: string | null;

beforeEach(() => {
  unreadable = null;
  const readFile: typeof readBuiltFile = file => {
    // Any file whose path contains the text fails, and the avatar sees that as a load without a
    // result.
    if (unreadable && file.includes(unreadable)) throw new Error('offline');
    return readBuiltFile(file);
  };
  world = new HeadlessWorld({ readFile }).start();
  DbManager.install(database);
});

async function dress(avatar: RoleAvatar, ...clothingIds: string[]) {
  for (const id of clothingIds) avatar.updateRolePartByClothingId(id);
  await world.settle();
  return (slot: string) => avatar.skeleton?.getAttachment(slot)?.file;
}

// The broom is loaded once beforehand, so that in the second round it is there ahead of the
// umbrella, which was asked for first.
test('the later of two changes of clothes wins, also when the earlier one loads last', async () => {
  const avatar = new RoleAvatar(director.scene);
  await dress(avatar, 'fashion-broom');
  const worn = await dress(avatar, 'fashion-umbrella', 'fashion-broom');
  expect(worn('weapon')).toContain('broom');
});

test('clothes that failed to load are tried again', async () => {
  const avatar = new RoleAvatar(director.scene);
  unreadable = 'weapon-umbrella';
  expect((await dress(avatar, 'fashion-umbrella'))('weapon')).toBeUndefined();
  unreadable = null;
  expect((await dress(avatar, 'fashion-umbrella'))('weapon')).toContain('umbrella');
});

test('wings that could not be loaded leave nothing of the ones before', async () => {
  const avatar = new RoleAvatar(director.scene);
  avatar.updateWing('wings-leaf');
  await world.settle();
  unreadable = 'wings-kite';
  avatar.updateWing('wings-kite');
  await world.settle();
  // The lost pair gets no node, so the only child is the leaf pair, switched off.
  expect(avatar.wingRoot?.children.map(({ active }) => active)).toEqual([false]);
});

test.each([
  ['clothes', 'headwear-pot', (avatar: RoleAvatar) => avatar.updateRolePartByClothingId('fashion-pot')],
  ['wings', 'wings-frost', (avatar: RoleAvatar) => avatar.updateWing('wings-frost')],
])('a hero who was out of sight appears once his %s have come, or could not be loaded', async (_, name, wear) => {
  const { read } = world.files;
  for (const isLost of [false, true]) {
    let answer = () => {};
    world.files.read = (file, done) => {
      if (!file.includes(name)) return read(file, done);
      // Keeps the request open until the test calls `answer`, which then either fails it or really
      // reads the file.
      answer = () => (isLost ? done(new Error('offline'), null) : read(file, done));
    };
    const avatar = new RoleAvatar(director.scene);
    avatar.opacity = 0;
    wear(avatar);
    await world.settle();
    // The avatar sets its opacity in its update callback, so settling the loads alone would not
    // show it.
    world.step();
    expect(avatar.opacity).toBe(0);
    answer();
    await world.settle();
    world.step();
    expect(avatar.opacity).toBe(255);
    // Without this the second round would find the file already loaded and never ask the reader
    // for it.
    resources.release(`skeletons/${name}`);
  }
});

test('a hidden slot stays empty while it is dressed, and then shows what it was given last', async () => {
  const avatar = new RoleAvatar(director.scene);
  avatar.hideRoleSlot('toukui');
  const worn = await dress(avatar, 'fashion-nest', 'fashion-pot');
  expect(worn('toukui')).toBeUndefined();
  avatar.showRoleSlot('toukui');
  expect(worn('toukui')).toContain('pot');
});

test('only the wings that were chosen last show, and a pair is made once', async () => {
  const avatar = new RoleAvatar(director.scene);
  // The second request for the leaf pair finds its node in place and only switches it on again,
  // and the empty id leaves that as it is. The children therefore stay in the order in which they
  // were made.
  for (const wingId of ['wings-leaf', 'wings-kite', 'wings-leaf', '']) {
    avatar.updateWing(wingId);
    await world.settle();
  }
  const wings = avatar.wingRoot?.children.map(({ name, active }) => [name, active]);
  expect(wings).toEqual([
    ['wings-leaf', true],
    ['wings-kite', false],
  ]);
});

test('wings sit on the back from the first picture on', async () => {
  const avatar = new RoleAvatar(director.scene);
  avatar.updateWing('wings-leaf');
  await world.settle();
  const place = () =>
    [avatar.wingRoot?.x, avatar.wingRoot?.y, avatar.wingRoot?.angle].map(value => Math.round(value ?? 0));
  // Taken before the world advances: the wings are placed when they are shown, not first by the
  // next update.
  const first = place();
  world.advance(0.05);
  expect(place()).toEqual(first);
});

test('an animation that is asked for too early plays once the figure is there, and completes once', async () => {
  const avatar = new PetAvatar('pet_1', director.scene);
  let completions = 0;
  expect(avatar.playAnimation('skill_01', false, 2, false, () => completions++)).toBe(0);
  await world.settle();
  // The countdown runs before the waiting animation is started, so this call only starts it and
  // takes nothing off its length.
  avatar.tryUpdate(0);
  expect(avatar.skeleton?.animation).toBe('skill_01');
  // At double speed one run lasts more than 0.45 and at most 0.55 seconds. The further second then
  // shows that the callback is dropped once it has been called.
  avatar.tryUpdate(0.45);
  expect(completions).toBe(0);
  avatar.tryUpdate(0.1);
  avatar.tryUpdate(1);
  expect(completions).toBe(1);
});
