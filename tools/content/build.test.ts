/*
 * Checks three promises of the content build: a step's inputs take in the code they import, a
 * reference without a target is told with its source, and the result depends on the sources alone.
 * The first follows real project files, the second uses a manifest made here, and the third
 * compares with the built manifest, which has to exist beforehand.
 */
import { expect, test, vi } from 'vitest';
import { readBuiltFile } from '@/engine/headless/builtFiles';
import type { Manifest } from '@/engine/resources/manifest';
import { fontSteps } from './fonts';
import { withImports } from './imports';
import { Output } from './Output';
import { danglingReferences } from './references';

test.each([
  ['a neighbour of a neighbour', 'content/ui/shop', 'content/ui/kit/placing.ts', true],
  ['a constant of the game', 'content/tables', 'src/ui/guide/guideTypes.ts', true],
  ['what is imported at run time', 'tools/content/maps.ts', 'src/battle/actor/mapTool/MapPrefabReader.ts', true],
  ['nothing whose types alone it takes', 'content/ui/kit/style.ts', 'src/toolkit/packageData.ts', false],
])('a step depends on %s', (_, input, other, depends) => {
  expect(withImports([input]).includes(other)).toBe(depends);
});

test('a path or address that leads nowhere is told with its file', () => {
  const entry = { kind: 'json', file: '' } as const;
  const manifest: Manifest = { resources: { 'art/items/coin': entry, 'fgui/shop/counter': entry } };
  // None of these may give a line: the first counts without `/spriteFrame`, the second becomes
  // `fgui/shop/counter`, the third is in the list of components, and the last doesn't begin like a
  // resource path.
  const intact = ['art/items/coin/spriteFrame', 'ui://shop/counter', 'ui://shop/PanelShop', '攻击/防御'];
  const output = new Output();
  output.refer('shop.ts', { intact, children: [{ url: 'art/items/con' }, { item: 'ui://shop/Cell' }] });

  expect(danglingReferences(output.result.references, manifest, ['ui://shop/PanelShop'])).toEqual([
    'shop.ts: art/items/con leads nowhere',
    'shop.ts: ui://shop/Cell leads nowhere',
  ]);
});

test('what is built from the same sources is the same, whenever that is and whatever is ready first', async () => {
  const manifest: Manifest = JSON.parse(new TextDecoder().decode(readBuiltFile('manifest.json')));
  const paths = Object.keys(manifest.resources);
  expect(paths).toEqual(paths.toSorted());

  const [font] = fontSteps();
  const output = new Output();
  // The clock stands at 1970, far from the time of the real build, so a result that depends on the
  // time can show itself.
  vi.setSystemTime(0);
  await font.run(output);
  vi.useRealTimers();
  expect(output.result.resources[font.name]).toEqual(manifest.resources[font.name]);
});
