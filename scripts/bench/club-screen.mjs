// Measures the club screen from a key to its picture, on a projector: node scripts/bench/club-screen.mjs
import { withBuiltPage } from '../lib/with-built-page.mjs';

await withBuiltPage('club-screen.html', async page => {
  await page.setViewportSize({ width: 1920, height: 1080 });
  await page.waitForFunction(() => 'measureClubScreen' in globalThis);
  await page.evaluate(() => globalThis.setUpClub());
  const times = await page.evaluate(() => globalThis.measureClubScreen());
  console.log('500 children, 50 sessions; the middle and the longest (goal for a key: 50 ms):');
  for (const [what, all] of Object.entries(times)) {
    const sorted = all.toSorted((a, b) => a - b);
    console.log(
      `${what}: ${sorted[all.length >> 1].toFixed(0)} ms, ${sorted.at(-1).toFixed(0)} ms`,
    );
  }
});
