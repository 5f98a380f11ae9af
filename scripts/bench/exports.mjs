// Measures the report, a child's records and the spreadsheets: node scripts/bench/exports.mjs
import { reportTimes } from './harness/bench-page.mjs';

await reportTimes('exports');
