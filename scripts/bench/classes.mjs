// Measures the classes overview of a large club in a real browser: node scripts/bench/classes.mjs
import { reportTimes } from './harness/bench-page.mjs';

await reportTimes('classes');
