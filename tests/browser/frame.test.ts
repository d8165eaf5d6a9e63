import { once } from 'node:events';
import { createServer } from 'node:http';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { Site } from '../../tools/browser/Site';
import { localService } from '../../tools/headless/localService';

const PATIENTLY = { timeout: 60_000 };

/** Opens the portal with the game in a frame, and answers the session and the first command's status. */
async function play(page: Page, portal: string): Promise<[{ uid: string }, number]> {
  const [session, command] = await Promise.all([
    page.waitForResponse(/api\/session/, PATIENTLY),
    page.waitForResponse(/api\/c\/getUserCloudStorage/, PATIENTLY),
    page.goto(portal),
  ]);
  return [await session.json(), command.status()];
}

test('in a frame on another site a player stays who he is, and no form of that site acts for him', async () => {
  const service = await localService(Date.now, undefined, ['127.0.0.1']);
  // As in browsers that let no site see the cookies which it has elsewhere.
  const site = await Site.open({ service, switches: ['--test-third-party-cookie-phaseout'] });
  const portal = createServer((_request, response) => {
    response.setHeader('content-type', 'text/html').end(`<!doctype html>
      <iframe src="${site.address}" width="340" height="580"></iframe>
      <form method="post" enctype="text/plain" action="${site.address}api/c/useCdkey"><button>Win</button></form>`);
  });
  await once(portal.listen(0, '127.0.0.1'), 'listening');
  const address = portal.address();
  const portalAddress = `http://localhost:${address && typeof address === 'object' && address.port}/`;

  // A browser trusts its own machine like HTTPS. The header makes the service do so too.
  const extraHTTPHeaders = { 'x-forwarded-proto': 'https' };
  const page = await site.browser.newPage({ viewport: { width: 360, height: 640 }, extraHTTPHeaders });
  const [first, answered] = await play(page, portalAddress);
  const [again] = await play(page, portalAddress);
  expect([answered, again.uid]).toEqual([200, first.uid]);

  const answer = page.waitForResponse(/useCdkey/);
  await page.getByRole('button', { name: 'Win' }).click();
  expect((await answer).status()).toBe(415);
  await site.close();
  portal.close();
});
