import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Hono } from 'hono';
import type { Browser } from 'playwright-core';
import { build, type Plugin } from 'vite';
import { type RunningServer, serveGame } from '../../server/serveGame';
import { ROOT } from '../paths';
import { GamePage, type PageOptions } from './GamePage';
import { launchBrowser } from './launchBrowser';

export interface SiteOptions {
  /** A module that is bundled with the game, from the project's root. `GamePage.call` runs its exports in the page. */
  script?: string;
  /** Leaves the game out: the script has the page to itself. */
  withoutGame?: boolean;
  /** As it is shipped. By default a site with a script is not, so that its errors can be read. */
  minify?: boolean;
  service?: Hono;
  /** Added to the browser's command line. */
  switches?: string[];
}

const GAME_SCRIPT = '<script type="module" src="/src/main.ts"></script>';

const withScript = (script: string, withoutGame = false): Plugin => ({
  name: 'page-script',
  transformIndexHtml: {
    order: 'pre',
    handler: html =>
      (withoutGame ? html.replace(GAME_SCRIPT, '') : html).replace(
        '</body>',
        `<script type="module">import * as s from '/${script}'; globalThis.pageScript = s;</script></body>`,
      ),
  },
});

/** The built game on a server of its own, with a headless browser to visit it. The content must have been built. */
export class Site<Script = unknown> {
  private constructor(
    readonly folder: string,
    private readonly server: RunningServer,
    readonly browser: Browser,
  ) {}

  static async open<Script = unknown>(options: SiteOptions = {}): Promise<Site<Script>> {
    const { script, withoutGame, service, minify = !script } = options;
    const folder = mkdtempSync(join(tmpdir(), 'vesqora-site-'));
    try {
      const plugins = script ? [withScript(script, withoutGame)] : [];
      await build({ root: ROOT, logLevel: 'error', plugins, build: { outDir: folder, minify } });
      const browser = await launchBrowser(options.switches);
      return new Site(folder, await serveGame({ folder, service, hostname: '127.0.0.1', port: 0 }), browser);
    } catch (error) {
      rmSync(folder, { recursive: true });
      throw error;
    }
  }

  get address(): string {
    return `http://127.0.0.1:${this.server.port}/`;
  }

  /** Opens the game as another player would: with storage and cookies of his own. */
  visit(options: PageOptions = {}): Promise<GamePage<Script>> {
    return GamePage.open(this.browser, this.address, options);
  }

  async close(): Promise<void> {
    // First, so that it is gone also when the browser has crashed.
    rmSync(this.folder, { recursive: true });
    await this.browser.close();
    await this.server.close();
  }
}
