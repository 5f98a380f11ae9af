// Measures the table of sounds by child for a large club in a real browser: node scripts/bench/sounds.mjs
import { reportTimes } from './harness/bench-page.mjs';

await reportTimes('sounds');
