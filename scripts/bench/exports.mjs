// Measures the report, a child's records and the spreadsheets: node scripts/bench/exports.mjs
import { withBuiltPage } from '../lib/with-built-page.mjs';

const ROUNDS = 5;

await withBuiltPage('exports.html', async page => {
  await page.waitForFunction(() => 'measureExports' in globalThis);
  for (const children of [40, 500]) {
    const best = await page.evaluate(
      ([size, rounds]) => globalThis.measureExports(size, rounds),
      [children, ROUNDS],
    );
    const ms = time => `${time.toFixed(0)} ms`;
    console.log(`A year of a club of ${children}; the fastest of several rounds:`);
    console.log(`  the summary report after ${ms(best.report)} (goal: under 300 ms)`);
    console.log(`  one child's records after ${ms(best.child)} (goal: under 300 ms)`);
    console.log(`  the spreadsheet page after ${ms(best.page)}`);
    console.log(
      `  its five files after ${ms(best.five)}, the cohort file after ${ms(best.cohort)}`,
    );
  }
});
