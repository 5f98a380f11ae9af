// Measures the pages of one child with two years of records: node scripts/bench/learning-record.mjs
import { reportTimes } from './harness/bench-page.mjs';

await reportTimes('learning-record');
