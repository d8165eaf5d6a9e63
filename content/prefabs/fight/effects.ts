import { readdirSync } from 'node:fs';
import { effect, node, type Prefabs, skeleton } from '../kit';
import { EFFECT_NAMES } from './effectNames';
import { collider, readContent } from './parts';

/** Generous, so that an effect is not culled while a part of it still shows. */
const EXTENT = 400;
const SHOT_SIZE = 24;

/** `hit/blunt` plays by itself; `hit` waits to be told which of its effects to play. */
function effectPrefab(shown: string) {
  const [file, name] = shown.split('/');
  const player = name ? effect(`effects/${file}`, name) : skeleton(`effects/${file}`);
  const body = file === 'shot' ? [collider(SHOT_SIZE, SHOT_SIZE, -SHOT_SIZE / 2)] : [];
  return node(name ?? file, { width: EXTENT, height: EXTENT }, [...body, node('default', {}, [player])]);
}

const everyEffect = readdirSync(new URL('../../effects', import.meta.url))
  .filter(file => file.endsWith('.json') && file !== 'pictures.json')
  .map(file => file.replace('.json', ''))
  .flatMap(file => [file, ...Object.keys(readContent<object>(`effects/${file}`)).map(name => `${file}/${name}`)]);

export default Object.fromEntries([
  ...everyEffect.map(shown => [`game/fx/${shown}`, effectPrefab(shown)]),
  ...Object.entries(EFFECT_NAMES).map(([path, shown]) => [path, effectPrefab(shown)]),
]) satisfies Prefabs;
