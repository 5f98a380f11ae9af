import { runnerImport } from 'vite';
import { root } from './install.mjs';

const ROUNDS = 7;

/** Runs each entry of a module's `WORK` in Node and prints the middle of its times. */
export async function timeWork(path) {
  const { module: measured } = await runnerImport(`${root}${path}`);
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
}
