// Measures the adults' pages of a running session in a real browser: node scripts/bench/run-session.mjs
import { withBuiltPage } from '../lib/with-built-page.mjs';

const ROUNDS = 5;

await withBuiltPage('run-session.html', async page => {
  await page.waitForFunction(() => 'measureRun' in globalThis);
  const times = await page.evaluate(rounds => globalThis.measureRun(rounds), ROUNDS);
  console.log('500 children, 50 sessions; the middle of several rounds (goal: under 300 ms):');
  for (const [what, ms] of Object.entries(times)) console.log(`${what}: ${ms.toFixed(0)} ms`);
});
