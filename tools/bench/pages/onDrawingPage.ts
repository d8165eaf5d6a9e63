import type { GamePage } from '../../browser/GamePage';
import { Site } from '../../browser/Site';

type Script = typeof import('./drawing');

/** Measures something in a browser that runs the engine alone. */
export async function onDrawingPage<Result>(measure: (page: GamePage<Script>) => Promise<Result>): Promise<Result> {
  const site = await Site.open<Script>({ script: 'tools/bench/pages/drawing.ts', withoutGame: true });
  try {
    return await measure(await site.visit({ size: [180, 320] }));
  } finally {
    await site.close();
  }
}
