import { readFileSync } from 'node:fs';
import type { Root } from 'postcss';
import type { Plugin } from 'vite';
import { BUILD_TARGET, OLDEST_BROWSERS } from './oldest-browsers.mjs';

const NOTICE = new URL('../../src/shell/old-browser-notice.js', import.meta.url);

/** Builds for the oldest browsers that package.json names; in one still older the page says so. */
export function forOldestBrowsers(): Plugin {
  return {
    name: 'for-oldest-browsers',
    config: () => ({
      build: { target: BUILD_TARGET },
      css: { postcss: { plugins: [OLDER_STYLES] } },
    }),
    transformIndexHtml: {
      order: 'pre',
      handler: page => page.replace('<!-- notice for old browsers -->', noticeScript),
    },
  };
}

function noticeScript(): string {
  const code = readFileSync(NOTICE, 'utf8');
  return `<script>\n${code.replace('OLDEST_BROWSERS', JSON.stringify(OLDEST_BROWSERS))}</script>`;
}

/** What came after the oldest Chrome: it takes the line that is written in front, and newer ones the second. */
const OLDER_STYLES = {
  postcssPlugin: 'older-styles',
  OnceExit(styles: Root) {
    styles.walkDecls(declaration => {
      const value = declaration.value
        .replace(/(?<=\d)[ds]vh\b/g, 'vh')
        .replace(/\b([\d.]+)lh\b/g, (_, lines) => `${Number(lines) * 1.5}em`);
      if (value !== declaration.value) declaration.cloneBefore({ value });
      // Whatever lines up its rows with its neighbours has a head, a body and perhaps a foot.
      if (declaration.prop === 'grid-template-rows' && value === 'subgrid') {
        declaration.cloneBefore({ value: 'auto minmax(0, 1fr) auto' });
      }
      // With a variable in it nothing can be written in front, and the colour would be lost.
      if (value.includes('color-mix(')) {
        throw declaration.error('The oldest browsers know no color-mix(): write the colour out');
      }
    });
  },
};
