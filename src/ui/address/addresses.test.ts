/*
 * Checks how view and event addresses are parsed, written back and matched, with tables of cases
 * run against one sample panel. The filter cases follow parseRoot, formatRoot and matchesRoot,
 * while the refusals run in a started headless world whose logs must hold one warning that quotes
 * the address.
 */
import { describe, expect, test } from 'vitest';
import { HeadlessWorld } from '@/engine/headless/HeadlessWorld';
import { ViewEventHandler } from './ViewEventHandler';
import { ViewLocator } from './ViewLocator';

const detail = { viewName: 'PanelItemDetail', context: { itemId: 3, stepIndex: 0 } };

describe('view addresses', () => {
  // Keys come back sorted, and those with an empty or no value vanish, so `a=&b` leaves nothing
  // after the name. Each cut keeps two pieces, so `a=1=2?b=3` yields `a=1`.
  test.each([
    ['view://PanelMain', 'view://PanelMain'],
    ['view://PanelMain/', 'view://PanelMain/'],
    ['view://PanelItemDetail?itemId=3&b=x/buttonMerge', 'view://PanelItemDetail?b=x&itemId=3/buttonMerge'],
    ['view://PanelMain?a=&b/list/0', 'view://PanelMain/list/0'],
    ['view://PanelMain?a=1=2?b=3', 'view://PanelMain?a=1'],
  ])('%s is written back as %s', (url, formatted) => {
    expect(ViewLocator.fromUrl(url)?.toUrl()).toBe(formatted);
  });

  // Both sides compare as texts, so `3` in the address equals the number 3. The context lacks
  // `viewName`, which is then found on the view itself.
  test.each([
    ['PanelItemDetail', true],
    ['PanelMain', false],
    ['PanelItemDetail?itemId=3&stepIndex=0', true],
    ['PanelItemDetail?itemId=4', false],
    ['PanelItemDetail?viewName=PanelItemDetail', true],
    ['PanelItemDetail?other=undefined', false],
    ['PanelItemDetail?itemId', false],
  ])('%s matches the detail panel: %s', (root, matches) => {
    expect(ViewLocator.fromUrl(`view://${root}`)?.matchRoot(detail)).toBe(matches);
  });
});

describe('event addresses', () => {
  test.each([
    ['event://PanelItemDetail?itemId=3/buttonMerge/click', 'buttonMerge', true],
    ['event://PanelItemDetail/buttonMerge/click', null, false],
    ['event://PanelItemDetail/click', 'buttonMerge', false],
    ['event://PanelItemDetail/click', '', true],
    ['event://PanelItemDetail/open', null, false],
  ])('%s hears a click on %s: %s', (url, varname, matches) => {
    const handler = ViewEventHandler.fromUrl(url);
    expect(handler?.match(detail, varname, 'click')).toBe(matches);
    expect(handler?.toUrl()).toBe(url);
  });

  test.each(['event://PanelMain', 'event://PanelMain/a/b/c', 'ui://base/PanelItemDetail'])('%s is refused', url => {
    const { logs } = new HeadlessWorld().start();
    expect(ViewEventHandler.fromUrl(url)).toBeNull();
    expect(logs).toEqual([{ level: 'warn', text: expect.stringContaining(url) }]);
  });
});
