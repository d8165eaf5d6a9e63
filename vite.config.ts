import { defineConfig } from 'vite';
import { buildSettings } from './tools/buildSettings.ts';
import { licenses } from './tools/licensesPlugin.ts';
import { resources } from './tools/resourcesPlugin.ts';

/**
 * Our renderer does without them. In the build they would bring a second script, which the page preloads, and WebKit
 * never asks again for a preloaded script that has failed once.
 */
const PIXI_EXTENSIONS = /(browser|webworker)All\.mjs$/;

export default defineConfig(({ command }) => ({
  base: './',
  resolve: { tsconfigPaths: true },
  define: { BUILD_SETTINGS: JSON.stringify(buildSettings(command === 'serve')) },
  plugins: [resources(), licenses()],
  optimizeDeps: {
    entries: ['index.html'],
    include: ['pixi.js', 'pixi.js/unsafe-eval', 'fflate', 'valibot', '@tweenjs/tween.js'],
  },
  build: {
    target: 'es2022',
    chunkSizeWarningLimit: 2000,
    reportCompressedSize: false,
    // Managers, skills and components are stored and looked up by the names of their classes.
    rolldownOptions: { output: { keepNames: true }, external: PIXI_EXTENSIONS },
  },
}));
