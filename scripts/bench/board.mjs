// Measures "To assess" and its tabs for a large club in a real browser: node scripts/bench/board.mjs
import { withBuiltPage } from '../lib/with-built-page.mjs';

const ROUNDS = 7;

await withBuiltPage('board.html', async page => {
  await page.waitForFunction(() => 'measureBoard' in globalThis);
  await page.evaluate(() => globalThis.setUpClub());
  const times = await page.evaluate(rounds => globalThis.measureBoard(rounds), ROUNDS);
  console.log('500 children, 50 sessions, 1,900 placements; the middle of several rounds');
  console.log('(goal for each page: under 300 ms):');
  for (const [what, ms] of Object.entries(times)) console.log(`${what}: ${ms.toFixed(0)} ms`);
});
