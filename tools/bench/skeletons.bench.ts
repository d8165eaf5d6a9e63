import type { Measure } from './main';
import { onDrawingPage } from './pages/onDrawingPage';

/** A frame with 50 animated figures, drawing included. */
export default async (): Promise<Measure[]> => [
  { name: 'skeletons', figure: await onDrawingPage(page => page.call('animatedFigures', 50)), unit: 'ms a frame' },
];
