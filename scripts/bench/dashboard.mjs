// Measures the dashboard of a large club in a real browser: node scripts/bench/dashboard.mjs
import { reportTimes } from './harness/bench-page.mjs';

await reportTimes('dashboard');
