// Measures the classes overview of a large club in a real browser: node scripts/bench/classes.mjs
import { withBuiltPage } from '../lib/with-built-page.mjs';

const ROUNDS = 7;

await withBuiltPage('classes.html', async page => {
  await page.waitForFunction(() => 'measureClasses' in globalThis);
  await page.evaluate(() => globalThis.setUpTaughtClub());
  const times = await page.evaluate(rounds => globalThis.measureClasses(rounds), ROUNDS);
  console.log('500 children in 12 classes, 50 planned sessions, 1,900 placements, 3,000 quiz');
  console.log('answers; the middle of several rounds (goal for each view: under 300 ms):');
  for (const [what, ms] of Object.entries(times)) console.log(`${what}: ${ms.toFixed(0)} ms`);
});
