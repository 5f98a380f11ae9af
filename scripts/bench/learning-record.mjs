// Measures the pages of one child with two years of records: node scripts/bench/learning-record.mjs
import { withBuiltPage } from '../lib/with-built-page.mjs';

const ROUNDS = 7;

await withBuiltPage('learning-record.html', async page => {
  await page.waitForFunction(() => 'measureRecord' in globalThis);
  for (const children of [40, 500]) {
    const best = await page.evaluate(
      ([size, rounds]) => globalThis.measureRecord(size, rounds),
      [children, ROUNDS],
    );
    const ms = time => `${time.toFixed(0)} ms`;
    console.log(`A child of two years in a club of ${children}; the fastest of several rounds:`);
    console.log(`  its name is there after ${ms(best.named)}`);
    console.log(`  timeline and chart after ${ms(best.told)} (goal: under 300 ms)`);
    console.log(`  its sounds after ${ms(best.complete)}`);
    console.log(`  a chip has brought all entries back after ${ms(best.filtered)}`);
    console.log(`  its partner forms are there after ${ms(best.forms)}`);
  }
});
