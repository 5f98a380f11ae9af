// Measures the schedule builder of a large club in a real browser: node scripts/bench/planner.mjs
import { withBuiltPage } from '../lib/with-built-page.mjs';

const ROUNDS = 7;

await withBuiltPage('planner.html', async page => {
  await page.waitForFunction(() => 'measurePlanner' in globalThis);
  const times = await page.evaluate(rounds => globalThis.measurePlanner(rounds), ROUNDS);
  console.log('500 children in 12 classes, 50 planned sessions; the middle of several rounds');
  console.log('(goal for opening: under 300 ms):');
  for (const [what, ms] of Object.entries(times)) console.log(`${what}: ${ms.toFixed(0)} ms`);
});
