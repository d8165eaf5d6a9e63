import type { Measure } from './main';
import { onDrawingPage } from './pages/onDrawingPage';

/** What our layer costs: 2,000 moving sprites through our nodes against the same in bare PixiJS. */
export default async (): Promise<Measure[]> => {
  const [ours, bare] = await onDrawingPage(page => page.call('movingSprites', 2000));
  return [
    { name: 'engine', figure: ours / bare, unit: 'times bare PixiJS' },
    { name: 'engine-frame', figure: ours, unit: 'ms' },
    { name: 'engine-bare-frame', figure: bare, unit: 'ms' },
  ];
};
