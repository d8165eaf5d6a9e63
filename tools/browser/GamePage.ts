import { setTimeout } from 'node:timers/promises';
import type { Browser, BrowserContext, CDPSession, Page } from 'playwright-core';

export interface PageOptions {
  /** Width and height of the window. */
  size?: readonly [number, number];
  pixelRatio?: number;
  /** Added to the address. By default the page stands still until it is stepped, and draws only for a picture. */
  query?: string;
  /** Runs before the page is opened, to route its requests or to give it a host. */
  prepare?(page: Page): Promise<unknown> | undefined;
}

interface Spot {
  x: number;
  y: number;
  /** Tells fingers apart that touch at the same time. */
  id?: number;
}

/** A busy machine takes minutes for what else takes seconds. */
const PATIENCE_SECONDS = 120;

type Arguments<Member> = Member extends (...values: infer Values) => unknown ? Values : never;
type Answer<Member> = Member extends (...values: never) => infer Value ? Awaited<Value> : never;

/** The game in a real browser. Places are pixels of the window, from its upper left corner. */
export class GamePage<Script = unknown> {
  /** Every exception and every error that the game logged. */
  readonly errors: string[] = [];

  private constructor(
    readonly page: Page,
    readonly devTools: CDPSession,
  ) {
    page.on('pageerror', error => this.errors.push(error.stack ?? error.message));
    page.on('console', message => {
      const isServiceAway = message.location().url.endsWith('/api/session');
      if (message.type() === 'error' && !isServiceAway) this.errors.push(message.text());
    });
  }

  static async open<Script>(browser: Browser, address: string, options: PageOptions): Promise<GamePage<Script>> {
    const [width, height] = options.size ?? [720, 1280];
    const deviceScaleFactor = options.pixelRatio;
    const context = await browser.newContext({ viewport: { width, height }, deviceScaleFactor, hasTouch: true });
    return GamePage.openTab(context, address, options);
  }

  /** Opens the game beside the context's other tabs, on the same storage. */
  static async openTab<Script>(
    context: BrowserContext,
    address: string,
    options: PageOptions = {},
  ): Promise<GamePage<Script>> {
    const { query = '?manual&seed=1' } = options;
    const page = await context.newPage();
    page.setDefaultTimeout(PATIENCE_SECONDS * 1000);
    const game = new GamePage<Script>(page, await context.newCDPSession(page));
    await options.prepare?.(page);
    await page.goto(address + query);
    await game.started();
    return game;
  }

  /** Waits until an expression holds in the page. Playwright's way to wait needs what the page's policy forbids. */
  async until(expression: string, seconds = PATIENCE_SECONDS): Promise<void> {
    const end = performance.now() + seconds * 1000;
    const holds = () => this.page.evaluate(`Boolean((${expression}))`).catch((error: Error) => error);
    for (let answer = await holds(); answer !== true; answer = await holds()) {
      if (performance.now() > end) throw new Error(`Waited in vain for ${expression}`, { cause: answer });
      await setTimeout(50);
    }
  }

  /** From now on, every reload of the page starts from these stored entries. */
  async startFrom(stored: Record<string, string>): Promise<void> {
    await this.page.addInitScript(`localStorage.clear(); Object.assign(localStorage, ${JSON.stringify(stored)})`);
  }

  async reload(): Promise<void> {
    await this.page.reload();
    await this.started();
  }

  /** Lets the game run, waiting for what it loads on the way. */
  async step(seconds: number): Promise<void> {
    await this.page.evaluate(`vesqoraTest.step(${Math.ceil(seconds * 60)})`);
  }

  /** Runs an export of the site's script in the page. Arguments and answer travel as JSON. */
  call<Name extends keyof Script & string>(
    name: Name,
    ...values: Arguments<Script[Name]>
  ): Promise<Answer<Script[Name]>> {
    return this.page.evaluate(`pageScript.${name}(...${JSON.stringify(values)})`);
  }

  /** At a spot only its finger lifts, without one all do. */
  async touch(type: 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel', spot?: Spot): Promise<void> {
    await this.devTools.send('Input.dispatchTouchEvent', { type, touchPoints: spot ? [spot] : [] });
    await this.step(1 / 60);
  }

  async tap(spot: Spot): Promise<void> {
    await this.touch('touchStart', spot);
    await this.touch('touchEnd');
  }

  async click({ x, y }: Spot): Promise<void> {
    await this.page.mouse.click(x, y);
    await this.step(1 / 60);
  }

  async drag(from: Spot, to: Spot, moves = 8): Promise<void> {
    await this.touch('touchStart', from);
    for (let move = 1; move <= moves; move++) {
      const share = move / moves;
      await this.touch('touchMove', { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share });
    }
    await this.touch('touchEnd');
  }

  /** Changes the window to another size, and waits until the game has heard of it. */
  async resize(width: number, height: number): Promise<void> {
    await this.page.evaluate("void (globalThis.resized = new Promise(done => addEventListener('resize', done)))");
    await this.page.setViewportSize({ width, height });
    await this.page.evaluate('resized');
  }

  async shot(path?: string): Promise<Buffer> {
    await this.page.evaluate('globalThis.vesqoraTest?.draw()');
    return this.page.screenshot({ path });
  }

  close(): Promise<void> {
    return this.page.context().close();
  }

  private async started(): Promise<void> {
    if (!this.page.url().includes('manual')) return;
    await this.until('globalThis.vesqoraTest').catch(error => {
      throw new Error(`The game did not start.\n${this.errors.join('\n')}`, { cause: error });
    });
  }
}
