import { defineConfig } from 'vite';
import { forOldestBrowsers } from './scripts/lib/for-oldest-browsers.ts';
import { importMap } from './scripts/lib/import-map.ts';

export default defineConfig({
  // Relative addresses: the application is served from a folder of a static host as well as from its root.
  base: './',
  plugins: [forOldestBrowsers(), importMap()],
  resolve: { dedupe: ['preact'] },
  build: {
    assetsInlineLimit: 2048,
    modulePreload: { polyfill: false },
    reportCompressedSize: false,
    rolldownOptions: {
      output: {
        // An old laptop is busier asking for a file than reading it: each page had up to 200, most below 1 KB.
        codeSplitting: {
          groups: [
            { name: 'shell', tags: ['$initial'], priority: 2 },
            {
              name: 'common',
              test: id => !/[\\/]content[\\/]/.test(id),
              minShareCount: 15,
              priority: 1,
            },
            { name: 'club', test: /[\\/](rules|data)[\\/]club[\\/]/, minShareCount: 3 },
          ],
        },
        // Some servers don't know .mjs, and a browser runs no worker of an unknown type.
        assetFileNames: ({ names }) =>
          `assets/[name]-[hash]${names[0]?.endsWith('.mjs') ? '.js' : '[extname]'}`,
      },
    },
    // The PDF reader's character maps are one table of this size; scripts/bench/pages.mjs watches the pages.
    chunkSizeWarningLimit: 1600,
  },
});
