// Measures "To assess" and its tabs for a large club in a real browser: node scripts/bench/board.mjs
import { reportTimes } from './harness/bench-page.mjs';

await reportTimes('board');
