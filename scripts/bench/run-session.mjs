// Measures the adults' pages of a running session in a real browser: node scripts/bench/run-session.mjs
import { reportTimes } from './harness/bench-page.mjs';

await reportTimes('run-session');
