import type { Plugin } from 'vite';

/**
 * Scripts import each other by stable names, and a map in the entry page gives the hashed files. Without
 * it one changed page renames nearly every script, and phones fetch them all again. Needs Chrome 105,
 * Firefox 108 or Safari 16.4.
 */
export function importMap(): Plugin {
  return {
    name: 'import-map',
    apply: 'build',
    config({ build }) {
      // The map's addresses hold for a page at the root only; benchmarks and pictures build their own.
      const hasOwnEntry =
        build?.lib || build?.rolldownOptions?.input || build?.rollupOptions?.input;
      return { build: { chunkImportMap: !hasOwnEntry } };
    },
    generateBundle: {
      order: 'post',
      // The entry page carries the map: a second copy would be downloaded with every update.
      handler(_options, bundle) {
        delete bundle['importmap.json'];
      },
    },
  };
}
