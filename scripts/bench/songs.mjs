// Measures the list of all songs in a real browser: node scripts/bench/songs.mjs
import { withBuiltPage } from '../lib/with-built-page.mjs';

const ROUNDS = 8;

await withBuiltPage('songs.html', async page => {
  await page.waitForFunction(() => 'measureCards' in globalThis);
  const [first, ...later] = await page.evaluate(rounds => globalThis.measureCards(rounds), ROUNDS);
  const middle = later.sort((a, b) => a - b)[Math.floor(later.length / 2)];
  console.log(`18 song cards, with loading their pictures: ${first.toFixed(0)} ms`);
  console.log(`again, the middle of several rounds: ${middle.toFixed(0)} ms (goal: under 300 ms)`);
});
