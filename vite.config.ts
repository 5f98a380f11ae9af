import { defineConfig, type Rolldown } from 'vite';
import { forOldestBrowsers } from './scripts/lib/for-oldest-browsers.ts';
import { importMap } from './scripts/lib/import-map.ts';

const FIRST_LOADED = /[\\/]((HomeApp|SetupWizard)\.tsx|season-[abc]\.ts)$/;
const isNoContent = (id: string) => !/[\\/]content[\\/]/.test(id);

/** A phone that opens a family's link fetches the page and its lesson, and nothing of the club's; a new device, its setup. */
function neededFirst(id: string, modules: Rolldown.ChunkingContext): string | null {
  const users = new Set([id]);
  for (const user of users) {
    if (FIRST_LOADED.test(user)) return 'basics';
    for (const importer of modules.getModuleInfo(user)?.importers ?? []) users.add(importer);
  }
  return null;
}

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
        // An old laptop is busier asking for a file than reading a small one: each page had up to 200, most below 1 KB.
        // Whoever changes these figures compares two builds: node scripts/bench/openings.mjs dist dist-before
        codeSplitting: {
          groups: [
            { name: 'shell', tags: ['$initial'], priority: 3 },
            {
              name: neededFirst,
              debugName: 'basics',
              test: isNoContent,
              minShareCount: 15,
              priority: 2,
            },
            // Many parts need these, but hardly a page before somebody scans a code or plays a sound story.
            { name: 'deflate', test: /[\\/]deflate\.ts$/, priority: 2 },
            {
              name: 'sound-story',
              test: /[\\/]media[\\/](stage|rig)[\\/]/,
              includeDependenciesRecursively: false,
              priority: 2,
            },
            { name: 'common', test: isNoContent, minShareCount: 25, priority: 1 },
            { name: 'small', test: isNoContent, minShareCount: 8, maxModuleSize: 1200 },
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
