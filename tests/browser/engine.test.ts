/*
 * Runs the engine in a real browser and judges it from outside, mostly by screenshots decoded to
 * raw pixels, otherwise by the page's errors, draw calls, elements and sound levels. One site is
 * opened for the whole file, and the tests visit pages of their own and close them again. They
 * call functions of a page script by name, usually after clearing the stage, so what a test sees
 * was put there by its own calls.
 */
import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { Site } from '../../tools/browser/Site';

/**
 * Imports the type alone: calls into the page are checked against the script's functions, while
 * the script itself runs in the browser and not in the test process.
 */
type Script = typeof import('./pages/engine');

let site: Site<Script>;

beforeAll(async () => {
  site = await Site.open<Script>({ script: 'tests/browser/pages/engine.ts', withoutGame: true });
});
afterAll(() => site.close());

async function openStage() {
  const page = await site.visit();
  await page.call('clearStage');
  return page;
}

/**
 * Turns a screenshot into a lookup from a pixel to its colour as six hex digits.
 */
async function colorsOf(picture: Buffer): Promise<(x: number, y: number) => string> {
  const { data, info } = await sharp(picture).removeAlpha().raw().toBuffer({ resolveWithObject: true });
  // Without alpha a pixel takes 3 bytes, row after row. In a picture 720 wide, pixel (60, 80)
  // starts at byte (80 * 720 + 60) * 3 = 172980.
  return (x, y) => data.toString('hex', (y * info.width + x) * 3, (y * info.width + x + 1) * 3);
}

test('a texture is given out as a PNG of any size', async () => {
  const page = await openStage();
  const [kind, base64] = `${await page.call('dataUrlOfHalfRed', 40, 30)}`.split(',');
  const { data, info } = await sharp(Buffer.from(base64, 'base64')).raw().toBuffer({ resolveWithObject: true });
  expect([kind, info.width, info.height]).toEqual(['data:image/png;base64', 40, 30]);
  // The last row has 40 pixels of 4 bytes. Bytes 40 to 43 are its eleventh pixel, opaque red, and
  // the very last byte is the alpha of the right corner, which must be clear.
  const lastRow = data.subarray(-40 * 4);
  expect([lastRow.toString('hex', 40, 44), lastRow.at(-1)]).toEqual(['ff0000ff', 0]);
  await page.close();
});

test('opacity, clips and cameras put the right colours in the right places', async () => {
  const page = await openStage();
  await page.call('showBlocks');
  const at = await colorsOf(await page.shot());
  // Clips are sampled on both sides of their edge, since a clip that hides nothing or everything
  // would pass with a single point.
  expect({
    plain: at(60, 80),
    halfClear: at(180, 80),
    circle: [at(300, 80), at(255, 35)],
    hole: [at(420, 80), at(455, 80)],
    battleInPanel: [at(640, 80), at(620, 80), at(600, 80)],
  }).toEqual({
    plain: 'ff0000',
    halfClear: '808080',
    circle: ['00ff00', '000000'],
    hole: ['000000', '00ff00'],
    battleInPanel: ['ff0000', '0000ff', 'ffff00'],
  });
  await page.close();
});

test('shapes have smooth edges and keep their size, and pieces side by side show no seam', async () => {
  const page = await openStage();
  await page.call('showShapes');
  const at = await colorsOf(await page.shot());
  // Reads the red channel of a 200 by 200 square as values from 0 to 1, row by row, so index 200
  // is the first pixel of the second row.
  const lightsIn = (left: number, top: number) =>
    Array.from({ length: 200 * 200 }, (_, index) => at(left + (index % 200), top + Math.floor(index / 200))).map(
      color => Number.parseInt(color.slice(0, 2), 16) / 255,
    );

  // A pixel half covered by an edge counts half, so the sum of the lights is the area of the
  // shape: about 11310, 10000 and 2262 pixels. It may be off by half a percent.
  for (const [index, area] of [Math.PI * 60 ** 2, 100 ** 2, 2 * Math.PI * 60 * 6].entries()) {
    const lights = lightsIn(200 * index, 0);
    expect(lights.reduce((sum, light) => sum + light) / area).toBeCloseTo(1, 2);
    // Partly lit pixels are what makes an edge smooth; a hard edge would have next to none.
    expect(lights.filter(light => light > 0.1 && light < 0.9).length).toBeGreaterThan(250);
  }
  const fading = lightsIn(200, 200);
  expect([0, 100, 199].map(row => Math.round(10 * fading[200 * row]))).toEqual([0, 5, 10]);
  // Leaves out the pixels within 58 of the middle of the square, where the hole and its smooth
  // edge lie.
  const awayFromHole = (_: number, index: number) => Math.hypot((index % 200) - 100, index / 200 - 100) > 58;
  // One single value is allowed. Half-clear pieces that overlap would add a brighter one along the
  // seam, and a gap a darker one.
  expect(new Set(lightsIn(0, 200).filter(awayFromHole))).toEqual(new Set([128 / 255]));
  await page.close();
});

test('what lies under a cover is left out only when the cover is opaque', async () => {
  const page = await openStage();
  await page.call('showPictures');
  await page.call('showBlocks');
  await page.call('coverScreen', 128);
  // Blue at 128 of 255 over red leaves 127 of the red, 7f, and adds 128 of blue, 80.
  expect((await colorsOf(await page.shot()))(60, 80)).toBe('7f0080');
  await page.call('coverScreen', 255);
  expect((await colorsOf(await page.shot()))(60, 80)).toBe('0000ff');
  // One call means that the pictures and blocks below were skipped, not merely painted over.
  expect(await page.page.evaluate('vesqoraTest.drawCalls()')).toBe(1);
  await page.close();
});

test('a frame shows the same whether what it hides is left out or not', async () => {
  const pictures: Buffer[] = [];
  const calls: number[] = [];
  // At 255 the frame hides what is under it, so that can be left out; at 254 it has to be drawn,
  // though the eye sees no difference.
  for (const opacity of [255, 254]) {
    const page = await openStage();
    await page.call('showPictures');
    await page.call('showFrame', opacity);
    pictures.push(
      await sharp(await page.shot())
        .removeAlpha()
        .raw()
        .toBuffer(),
    );
    calls.push(Number(await page.page.evaluate('vesqoraTest.drawCalls()')));
    await page.close();
  }
  // Makes sure that the two runs really drew in different ways. Equal counts could mean that the
  // same picture was compared with itself.
  expect(calls[0]).toBeGreaterThan(calls[1]);
  const [left, kept] = pictures;
  // Finds the largest difference in any colour value. One step of opacity accounts for about 1,
  // and rounding may add to it.
  expect(left.reduce((most, value, index) => Math.max(most, Math.abs(value - kept[index])), 0)).toBeLessThan(3);
});

test('nothing is drawn under the border while it shows', async () => {
  const page = await openStage();
  const colors = async () => {
    // The points at 179 and 180 and at 539 and 540 sit on either side of the border's inner edges,
    // so a shift by one pixel would be noticed.
    const at = await colorsOf(await page.shot());
    return [at(60, 80), at(179, 600), at(180, 600), at(539, 600), at(540, 600)];
  };
  await page.call('showBorder');
  expect(await colors()).toEqual(['00ff00', '000000', 'ff0000', 'ff0000', '000000']);
  await page.call('hideBorder');
  expect(new Set(await colors())).toEqual(new Set(['ff0000']));
  await page.close();
});

// A ratio of 3 would give the first window 1170 by 2532 pixels, but its width stops at 1080 and
// the height follows. The third stops at a height of 1920, while the second gets its full 2532 by
// 1170.
test.each([
  { size: [390, 844], pixelRatio: 3, pixels: [1080, 2337] },
  { size: [844, 390], pixelRatio: 3, pixels: [2532, 1170] },
  { size: [820, 1180], pixelRatio: 2, pixels: [1334, 1920] },
] as const)(
  'a window of $size at ratio $pixelRatio gets no more pixels than the art can fill',
  async ({ pixels, ...window }) => {
    const page = await site.visit(window);
    await page.page.evaluate('vesqoraTest.draw()');
    expect(await page.page.$eval('canvas', ({ width, height }) => [width, height])).toEqual(pixels);
    await page.close();
  },
);

test('a window that moves to a finer screen and back keeps its size, but not its pixels', async () => {
  const size = { width: 390, height: 844 };
  const game = await site.visit({ size: [size.width, size.height] });
  for (const deviceScaleFactor of [2, 1]) {
    const metrics = { ...size, deviceScaleFactor, mobile: false };
    await game.devTools.send('Emulation.setDeviceMetricsOverride', metrics);
    // Draws before it compares, so each poll looks at a canvas that has just been drawn. The width
    // must become 780 at factor 2 and 390 again at factor 1.
    const isSharp = `vesqoraTest.draw(), document.querySelector('canvas').width === ${size.width * deviceScaleFactor}`;
    await game.until(isSharp);
  }
  await game.close();
});

test('pictures, texts, figures and effects share a few draw calls, and outlive a lost context', async () => {
  const page = await openStage();
  await page.call('showPictures');
  await page.call('showFigures');
  await page.step(0.35);
  const at = await colorsOf(await page.shot());
  expect(await page.page.evaluate('vesqoraTest.drawCalls()')).toBeLessThan(8);
  // The bare background, taken as the measure: a point that still has this colour has nothing
  // drawn on it.
  const paper = at(360, 540);
  for (const [x, y] of [
    [100, 280],
    [170, 740],
    [380, 740],
    [590, 740],
    [220, 1060],
  ])
    expect(at(x, y)).not.toBe(paper);

  await page.call('showBlocks');
  const before = await page.shot();
  await page.call('loseAndRestoreContext');
  // Compares the encoded files byte for byte, so after the context is restored not one pixel may
  // differ.
  expect((await page.shot()).equals(before)).toBe(true);
  expect(page.errors).toEqual([]);
  await page.close();
});

test('pictures look the same where no worker answers, and where a page may not read its canvases', async () => {
  const draw = async (prepare?: (page: Page) => Promise<unknown>) => {
    const page = await site.visit({ prepare });
    await page.call('clearStage');
    await page.call('showPictures');
    const picture = await page.shot();
    expect(page.errors).toEqual([]);
    await page.close();
    return picture;
  };
  // In turn: no workers at all, a worker that fails on each message, one that stays silent, and a
  // canvas that reads back as blank. The silent one raises no error, so the page has to go on
  // without being told.
  const faults = [
    'delete globalThis.Worker',
    'Worker = class { postMessage() { this.onerror(); } terminate() {} }',
    'Worker = class { postMessage() {} terminate() {} }',
    'CanvasRenderingContext2D.prototype.getImageData = (x, y, width, height) => new ImageData(width, height)',
  ];
  const usual = await draw();
  // An init script runs before the page's own scripts, so the engine meets the fault from its very
  // start.
  const others = await Promise.all(faults.map(fault => draw(page => page.addInitScript(fault))));
  expect(others.map(picture => picture.equals(usual))).toEqual(others.map(() => true));
});

test('a picture that came damaged twice is fetched again when it is next asked for', async () => {
  // The first two answers consist of the opening letters of the file format and nothing more. From
  // the third request on the real file comes through.
  const damage = (page: Page) => page.route(/art-common.*webp/, route => route.fulfill({ body: 'RIFF' }), { times: 2 });
  const page = await site.visit({ prepare: damage });
  await page.call('clearStage');
  // Taking the errors out with splice also empties the list, so the check at the end sees just
  // what came after the second request.
  expect(page.errors.splice(0)).toContainEqual(expect.stringContaining('Cannot load'));
  await page.call('clearStage');
  await page.call('showPictures');
  expect(page.errors).toEqual([]);
  await page.close();
});

test('text looks the same from smaller pages of glyphs, unless a character is larger than a page', async () => {
  const page = await openStage();
  await page.call('showPictures');
  const pixels = async () =>
    sharp(await page.shot())
      .removeAlpha()
      .raw()
      .toBuffer();
  const usual = await pixels();
  // Counts the colour values that differ by more than 40 from the usual picture, so slight
  // differences in smoothing do not matter.
  const changedBy = async (width: number, height: number) => {
    await page.call('setGlyphPages', width, height);
    return (await pixels()).filter((value, at) => Math.abs(value - usual[at]) > 40).length;
  };
  expect(await changedBy(500, 150)).toBe(0);
  // Shows that the check above can fail at all: a page 20 high is too low for the larger
  // characters, and the text changes visibly.
  expect(await changedBy(500, 20)).toBeGreaterThan(1000);
  expect(page.errors).toEqual([]);
  await page.close();
});

test('an edit box takes composed Chinese, but not its spelling', async () => {
  const page = await openStage();
  await page.call('openEditBox');
  await page.devTools.send('Input.imeSetComposition', { text: 'ni', selectionStart: 2, selectionEnd: 2 });
  await page.devTools.send('Input.insertText', { text: '你好' });
  await page.page.keyboard.type('abc\n');
  // The half-typed "ni" must not be among the reports. The composed word arrives as one change,
  // each letter as another, and the line break as the return.
  expect(await page.call('typedSoFar')).toEqual(['你好', '你好a', '你好ab', 'return 你好ab']);
  expect(await page.page.locator('input').count()).toBe(0);
  await page.close();
});

test('an edit box turns off what a keyboard would improve, and its field follows the window', async () => {
  const page = await openStage();
  await page.call('openEditBox');
  const field = page.page.locator('input[autocapitalize=none][autocorrect=off][spellcheck=false]');
  expect(await field.boundingBox()).toEqual({ x: 160, y: 610, width: 400, height: 60 });
  await page.resize(360, 640);
  // The window has shrunk to half its size, so the field's place and size are halved too, as from
  // 160 to 80 and from 400 to 200.
  expect(await field.boundingBox()).toEqual({ x: 80, y: 305, width: 200, height: 30 });
  await page.close();
});

test('the text font is registered as the bold face that it is, so that no browser thickens it', async () => {
  const page = await openStage();
  // Font faces cannot leave the browser as objects, so they are turned into strings there.
  const weights = await page.page.evaluate(() => [...document.fonts].map(face => `${face.family}: ${face.weight}`));
  expect(weights).toEqual(expect.arrayContaining([expect.stringMatching(/Text.*bold/)]));
  expect(weights).not.toEqual(expect.arrayContaining([expect.stringMatching(/Text.*normal|Display.*bold/)]));
  await page.close();
});

test('while the sound is interrupted effects are dropped, and music waits; two blows at once sound as one', async () => {
  const page = await openStage();
  // Browsers hold sound back until the user has touched the page, so the click has to come first.
  await page.page.mouse.click(10, 10);
  expect(await page.call('playSounds', 'interrupted')).toEqual(['music']);
  await page.step(0.1);
  // A single effect, although two blows were played together, and none made up for from the
  // interruption.
  expect(await page.call('playSounds', 'running')).toEqual(['effect', 'music']);
  await page.close();
});

test('a touch restarts the sound when its clock has stopped, but not when that is slow to start or takes large steps', async () => {
  const page = await openStage();
  // Each touch pairs a time in milliseconds with what the sound's clock shows then. The page
  // remembers earlier touches, so the calls below continue one story.
  const restartsOf = (...touches: [milliseconds: number, clock: number][]) => page.call('restartsOfSound', touches);
  // A clock still at 0 after 5 seconds has not started yet and is left alone.
  expect(await restartsOf([0, 0], [5000, 0])).toEqual([]);
  expect(await restartsOf([5100, 1], [6000, 1], [6100, 2], [7000, 2])).toEqual([]);
  // The clock has shown 2 since 6100, which is 2900 milliseconds; the 900 that it stood still
  // before were not enough for a restart.
  expect(await restartsOf([9000, 2])).toEqual([9000]);
  // Effects that it kept would all sound at once when it goes on.
  expect(await page.call('playSounds', 'running')).toEqual(['music']);
  await page.close();
});

test('a sound starts at once, without the silence in its file, and a loop comes and goes without a tick', async () => {
  const page = await openStage();
  const blow = await page.call('hear', 'sound/hit', false, 0.4);
  // The first level above half of the loudest must come among the first ten, so silence at the
  // head of the file has been skipped.
  expect(blow.findIndex(level => level > Math.max(...blow) / 2)).toBeLessThan(10);
  await page.close();

  const next = await openStage();
  const music = await next.call('hear', 'sound/bgm', true, 0.25);
  // Gives the loudest level of a stretch as a share of the loudest of the whole recording, so the
  // checks do not depend on the volume of the music.
  const loudest = (from: number, to: number) => Math.max(...music.slice(from, to)) / Math.max(...music);
  // The music must begin near silence, be on its way down in the middle stretch, and have died
  // away by 290. The middle value is loose and rules out little more than a share of 0.9 or above.
  expect([loudest(0, 8), loudest(258, 264), loudest(290, 500)]).toEqual([
    expect.closeTo(0, 1),
    expect.closeTo(0.4, 0),
    expect.closeTo(0, 2),
  ]);
  await next.close();
});
