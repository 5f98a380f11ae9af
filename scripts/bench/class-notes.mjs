// Measures the teacher's phone page for a large club in a real browser: node scripts/bench/class-notes.mjs
import { reportTimes } from './harness/bench-page.mjs';

await reportTimes('class-notes');
