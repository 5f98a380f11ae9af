// Measures what a shelf of stories costs the page's one thread: node scripts/bench/stories.mjs
import { runnerImport } from 'vite';
import { root } from '../lib/install.mjs';

const ROUNDS = 7;

const { module: measured } = await runnerImport(`${root}scripts/bench/stories-work.ts`);
for (const [what, work] of Object.entries(measured.WORK)) {
  const times = [];
  for (let round = 0; round < ROUNDS; round += 1) {
    const start = performance.now();
    await work();
    times.push(performance.now() - start);
  }
  const middle = times.sort((a, b) => a - b)[Math.floor(ROUNDS / 2)];
  console.log(`${what}: ${middle.toFixed(1)} ms`);
}
