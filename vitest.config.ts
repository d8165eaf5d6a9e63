import { defineConfig } from 'vitest/config';

export default defineConfig({
  resolve: { tsconfigPaths: true },
  test: {
    include: ['{src,server,tools,tests,content}/**/*.test.ts'],
    globalSetup: 'tools/browser/unpackBrowser.ts',
    testTimeout: 180_000,
    hookTimeout: 180_000,
    // What is waited for comes late on a busy machine.
    expect: { poll: { timeout: 60_000 } },
  },
});
