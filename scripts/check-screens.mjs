// Draws every step of every written lesson on the club screen and in its preview, and names all text
// that is cut, leaves its box, lies over other text or is too small for the back of a room:
// node scripts/check-screens.mjs [--pictures <folder>] [part of a name, such as "club SEASON_A L03 P4"]
import { parseArgs } from 'node:util';
import { withBuiltPage } from './lib/with-built-page.mjs';

const SIZES = [
  { width: 1920, height: 1080 },
  { width: 1280, height: 720 },
];

const { values, positionals } = parseArgs({
  options: { pictures: { type: 'string' } },
  allowPositionals: true,
});
const isAsked = name => positionals.length === 0 || positionals.some(part => name.includes(part));

await withBuiltPage('check-screens/stage.html', async first => {
  const browser = first.context().browser();
  const counts = await Promise.all(
    SIZES.map(async viewport => {
      const page = await browser.newPage({ viewport, reducedMotion: 'reduce' });
      const size = `${viewport.width}x${viewport.height}`;
      const faults = new Set();
      const report = (where, fault) => {
        // What stays on the screen for many steps is named once.
        const key = `${where.replace(/ \d+$/, '')} ${fault}`;
        if (!faults.has(key)) console.log(`${size} ${where}: ${fault}`);
        faults.add(key);
      };
      page.on('pageerror', error => report('page', error.message));
      await page.exposeFunction('drawn', async (where, found) => {
        for (const fault of found) report(where, fault);
        if (values.pictures)
          await page.screenshot({
            path: `${values.pictures}/${size} ${where}.png`.replaceAll(' ', '-'),
          });
      });
      await page.goto(first.url());
      let steps = 0;
      for (const name of (await page.evaluate(() => globalThis.viewNames())).filter(isAsked)) {
        steps += await page.evaluate(view => globalThis.walkView(view), name);
      }
      console.log(`${size}: ${steps} steps drawn, ${faults.size} faults`);
      return faults.size;
    }),
  );
  if (counts.some(Boolean)) process.exitCode = 1;
});
