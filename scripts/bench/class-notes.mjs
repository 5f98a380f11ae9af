// Measures the teacher's phone page for a large club in a real browser: node scripts/bench/class-notes.mjs
import { withBuiltPage } from '../lib/with-built-page.mjs';

const ROUNDS = 5;

await withBuiltPage('class-notes.html', async page => {
  await page.waitForFunction(() => 'measureClassNotes' in globalThis);
  await page.evaluate(() => globalThis.setUpClub());
  const times = await page.evaluate(rounds => globalThis.measureClassNotes(rounds), ROUNDS);
  console.log('500 children, 50 sessions, 1,900 placements; the middle of several rounds');
  console.log('(goal for the page: under 300 ms):');
  for (const [what, ms] of Object.entries(times)) console.log(`${what}: ${ms.toFixed(0)} ms`);
});
