import { defineConfig } from 'vite';
import { importMap } from './scripts/lib/import-map.ts';

export default defineConfig({
  // Relative addresses: the application is served from a folder of a static host as well as from its root.
  base: './',
  plugins: [importMap()],
  resolve: { dedupe: ['preact'] },
  build: {
    target: 'es2022',
    assetsInlineLimit: 2048,
    modulePreload: { polyfill: false },
    reportCompressedSize: false,
    // The PDF reader's character maps are one table of this size; scripts/bench/pages.mjs watches the pages.
    chunkSizeWarningLimit: 1600,
  },
});
