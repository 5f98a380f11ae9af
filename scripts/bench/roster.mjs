// Measures the roster of a large club in a real browser: node scripts/bench/roster.mjs
import { withBuiltPage } from '../lib/with-built-page.mjs';

const ROUNDS = 7;

await withBuiltPage('roster.html', async page => {
  await page.waitForFunction(() => 'setUpClub' in globalThis);
  await page.evaluate(() => globalThis.setUpClub());
  const best = await page.evaluate(rounds => globalThis.measureRoster(rounds), ROUNDS);
  const ms = time => `${time.toFixed(0)} ms`;
  console.log('500 children, 50 sessions, 1,900 placements; the fastest of several rounds:');
  console.log(`the children are listed after ${ms(best.listed)} (goal: under 300 ms)`);
  console.log(`each child's next action is there after ${ms(best.actions)}`);
  console.log(`everything is there after ${ms(best.complete)}`);
  console.log(`a typed letter has filtered the list after ${ms(best.filtered)}`);
});
