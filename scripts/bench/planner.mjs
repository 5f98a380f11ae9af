// Measures the schedule builder of a large club in a real browser: node scripts/bench/planner.mjs
import { reportTimes } from './harness/bench-page.mjs';

await reportTimes('planner');
