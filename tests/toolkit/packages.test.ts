/*
 * Builds the layouts of the packages listed in the built manifest and plays them in a headless
 * world, then checks how packages and pictures load and go. Files come from readBuiltFile, so a
 * layout that refers to something the build lacks shows up in the world's logs. Loading is
 * asynchronous, so a test lets the world settle before it looks at a loaded result.
 */
import { expect, test } from 'vitest';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import { JsonAsset } from '@/engine/resources/assets';
import type { Manifest } from '@/engine/resources/manifest';
import { MANIFEST_FILE, resources } from '@/engine/resources/resources';
import { PACKAGE_FOLDER } from '@/toolkit/address';
import { ObjectFactory } from '@/toolkit/ObjectFactory';
import { UiLoader } from '@/toolkit/objects/UiLoader';
import type { PackageData } from '@/toolkit/packageData';
import { UiPackage } from '@/toolkit/UiPackage';
import { startUi } from './mount';

/**
 * Read while the module loads, because test.each needs the package names before a test runs.
 */
const manifest: Manifest = JSON.parse(new TextDecoder().decode(readBuiltFile(MANIFEST_FILE)));
const packageNames = Object.entries(manifest.resources)
  .filter(([, entry]) => entry.kind === 'package')
  .map(([path]) => path.slice(PACKAGE_FOLDER.length));

/**
 * The callback's answer is collected, not thrown, so a failed load can be asserted, and a second
 * answer would show too.
 */
async function startWith(name: string) {
  const ui = startUi({ readFile: readBuiltFile });
  const answers: (Error | null)[] = [];
  UiPackage.load(name, error => answers.push(error));
  await ui.world.settle();
  return { ...ui, answers };
}

test.each(packageNames)('every layout of %s builds, turns its pages and plays', async name => {
  const { world, root } = await startWith(name);
  const data = resources.get(PACKAGE_FOLDER + name, JsonAsset)?.read<PackageData>();
  for (const componentName of Object.keys(data?.components ?? {})) {
    const view = ObjectFactory.createObject(`ui://${name}/${componentName}`);
    if (!view) throw new Error(`${componentName} was not built.`);
    root.addChild(view);
    for (const controller of view.controllers) {
      for (const page of controller.pages) controller.selectedPage = page;
    }
    for (const transition of view.transitions) transition.play();
    world.step(10);
    view.dispose();
  }
  await world.settle();
  // Without data the loop above runs zero times, and the test would pass on nothing.
  expect(data).toBeDefined();
  expect(world.logs).toEqual([]);
});

test('a removed package is gone until it is loaded again, and a missing one is an error', async () => {
  const { world } = await startWith('guide');
  UiPackage.remove('guide');
  expect(UiPackage.getItemByUrl('ui://guide/PanelGuide')).toBeUndefined();
  UiPackage.load('guide', () => {});
  await world.settle();
  expect(UiPackage.getItemByUrl('ui://guide/PanelGuide')?.owner.name).toBe('guide');

  expect((await startWith('nowhere')).answers).toEqual([expect.any(Error)]);
});

test('a loader shows the picture that it was asked for last', async () => {
  const { world, root } = startUi({ readFile: readBuiltFile });
  const loader = root.addChild(new UiLoader());
  // Both addresses are set before the world settles, so a late arrival of the first picture must
  // not replace the second.
  loader.url = 'art/common/cell-red';
  loader.url = 'ui://guide/finger';
  await world.settle();
  expect(loader.sprite.spriteFrame?.path).toBe('fgui/guide/finger');
  loader.url = '';
  expect(loader.sprite.spriteFrame).toBeNull();
});
