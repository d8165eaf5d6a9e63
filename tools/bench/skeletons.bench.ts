/*
 * Times a frame of 50 figures on a page that holds the engine without the game, which
 * `onDrawingPage` opens and closes.
 */
import type { Measure } from './main';
import { onDrawingPage } from './pages/onDrawingPage';
import { frameTime } from './pageTime';

/** A frame with 50 animated figures, drawing included. */
export default async function measure(): Promise<Measure[]> {
  const figure = await onDrawingPage(async page => {
    await page.call('addFigures', 50);
    return frameTime(page);
  });
  return [{ name: 'skeletons', figure, unit: 'ms a frame' }];
}
