import { runnerImport } from 'vite';
import { root } from '../../lib/install.mjs';
import { within } from './goals.mjs';

const ROUNDS = 7;

/** Runs each entry of the `WORK` of `work/<name>.ts` in Node and prints the middle of its times. */
export async function timeWork(name) {
  const { module: measured } = await runnerImport(`${root}scripts/bench/work/${name}.ts`);
  for (const [what, work] of Object.entries(measured.WORK)) {
    const times = [];
    for (let round = 0; round < ROUNDS; round += 1) {
      const start = performance.now();
      await work();
      times.push(performance.now() - start);
    }
    console.log(`${what}: ${within(0.5, times).toFixed(1)} ms`);
  }
}
