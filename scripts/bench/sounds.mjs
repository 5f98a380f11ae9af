// Measures the table of sounds by child for a large club in a real browser: node scripts/bench/sounds.mjs
import { withBuiltPage } from '../lib/with-built-page.mjs';

const ROUNDS = 7;

await withBuiltPage('sounds.html', async page => {
  await page.waitForFunction(() => 'measureSounds' in globalThis);
  await page.evaluate(() => globalThis.setUpClub());
  const times = await page.evaluate(rounds => globalThis.measureSounds(rounds), ROUNDS);
  console.log('500 children, 50 sessions, 1,900 placements; the middle of several rounds');
  console.log('(goal for the page: under 300 ms):');
  for (const [what, ms] of Object.entries(times)) console.log(`${what}: ${ms.toFixed(0)} ms`);
});
