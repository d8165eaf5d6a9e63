/*
 * Makes every canvas refuse its context before the page's scripts run, and expects an alert that
 * names WebGL; the browser closes even after a failure.
 */
import { expect, test } from 'vitest';
import { Site } from '../../tools/browser/Site';

test('without WebGL the page says so in words', async () => {
  const site = await Site.open();
  try {
    const { page } = await site.visit({
      query: '',
      prepare: page => page.addInitScript('HTMLCanvasElement.prototype.getContext = () => null'),
    });
    await expect.poll(() => page.getByRole('alert').textContent()).toContain('WebGL');
  } finally {
    await site.close();
  }
});
