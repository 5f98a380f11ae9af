// The real application as a page that a script can fill with a club and walk through.
import { copyFile } from 'node:fs/promises';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';

/** A Saturday in the club's 50th week, with a session on it. */
export const NOW = new Date('2026-12-19T10:00:00');

/** Leaves `app.html` in the folder. */
export async function buildPage(folder) {
  const input = fileURLToPath(new URL('./app.html', import.meta.url));
  await build({
    logLevel: 'error',
    build: { outDir: folder, emptyOutDir: true, rollupOptions: { input } },
  });
  // Sounds and the books' pictures are fetched from beside the page.
  await copyFile(join(folder, 'scripts/pictures/app.html'), join(folder, 'app.html'));
}

/** By way of another page: what the visit before had opened is gone. */
export async function open(page, path) {
  for (const to of ['/help', path]) {
    await page.evaluate(hash => {
      globalThis.layoutShifts.length = 0;
      location.hash = hash;
    }, `#${to}`);
    await settled(page);
  }
}

/** Until nothing loads and the page has stood still for so many frames. */
export async function settled(page, frames = 30) {
  await page.evaluate(async frames => {
    const frame = () => new Promise(resolve => requestAnimationFrame(resolve));
    let quiet = 0;
    const watch = new MutationObserver(() => {
      quiet = 0;
    });
    watch.observe(document.body, { subtree: true, childList: true, attributes: true });
    const { isLoading } = globalThis;
    // A running clock never stands still; a year's records take long on a busy machine.
    const start = performance.now();
    while (quiet < frames && performance.now() - start < (isLoading() ? 90_000 : 10_000)) {
      await frame();
      quiet = isLoading() ? 0 : quiet + 1;
    }
    watch.disconnect();
    await document.fonts.ready;
  }, frames);
}
