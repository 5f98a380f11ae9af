// Measures the dashboard of a large club in a real browser: node scripts/bench/dashboard.mjs
import { withBuiltPage } from '../lib/with-built-page.mjs';

const ROUNDS = 7;

await withBuiltPage('dashboard.html', async page => {
  await page.waitForFunction(() => 'measureDashboard' in globalThis);
  await page.evaluate(() => globalThis.setUpTaughtClub());
  const times = await page.evaluate(rounds => globalThis.measureDashboard(rounds), ROUNDS);
  console.log('500 children in 12 classes, 50 planned sessions, 1,900 placements, 3,000 quiz');
  console.log('answers; the middle of several rounds (goal: complete in 300 ms):');
  for (const [what, ms] of Object.entries(times)) console.log(`${what}: ${ms.toFixed(0)} ms`);
});
