// Measures the lesson screen from key to picture, through a whole lesson: node scripts/bench/lesson-screen.mjs
import { PROJECTOR, withBenchPage } from './harness/bench-page.mjs';
import { report, within } from './harness/goals.mjs';

const steps = count => Array.from({ length: count }, () => [' ', 'ArrowRight']).flat();
const PARTS = {
  'warm-up and phonics': ['1', ...steps(4), '2', ...steps(16)],
  'hands-on time': ['3', 'x', ' ', ' ', 'n', 'q', 'w', 'e', 'e', 'o', ' ', 'n'],
  'quiz and games': [
    '5',
    ...steps(4),
    ...Array.from({ length: 6 }, () => ['g', ...steps(3)]).flat(),
  ],
};

await withBenchPage('lesson-screen', PROJECTOR, async page => {
  await page.evaluate(() => globalThis.openLesson());
  await page.getByTestId('lesson').waitFor();
  const cdp = await page.context().newCDPSession(page);
  // In the time of the page's own thread: what else this machine does is no fault of the screen.
  await cdp.send('Performance.enable', { timeDomain: 'threadTicks' });
  const workedMs = async () => {
    const { metrics } = await cdp.send('Performance.getMetrics');
    return 1000 * metrics.find(({ name }) => name === 'TaskDuration').value;
  };
  console.log('From key to picture: script, layout and paint; nine keys in ten');
  for (const [part, keys] of Object.entries(PARTS)) {
    const times = [];
    for (const key of keys) {
      const before = await workedMs();
      await page.evaluate(pressed => globalThis.pressKey(pressed), key);
      times.push((await workedMs()) - before);
    }
    report('key', `a key in ${part}`, within(0.9, times));
    console.log(`  longest: ${within(1, times).toFixed(0)} ms`);
  }
});
