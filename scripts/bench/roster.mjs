// Measures the roster of a large club in a real browser: node scripts/bench/roster.mjs
import { reportTimes } from './harness/bench-page.mjs';

await reportTimes('roster');
