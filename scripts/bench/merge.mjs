// Measures the import of a large club's backup in a real browser: node scripts/bench/merge.mjs
import { measureInPage } from './harness/bench-page.mjs';
import { report } from './harness/goals.mjs';

const times = await measureInPage('merge');
const ms = time => `${time.toFixed(0)} ms`;
const size = `${times.records} records, a file of ${Math.round(times.bytes / 1024)} KB`;
console.log(`500 children and a year (${size}); the middle of several rounds:`);
console.log(`bare opening and storing of the same bytes: ${ms(times.bare)}`);
// Reported as a multiple of the bare work, not in milliseconds: 900 ms against a bare 300 gives 3.
// A slower machine stretches both sides, so the ratio moves less than the times do.
report('merge', 'opening, preview and merge into an empty device', times.first / times.bare);
report('mergeAgain', 'the same again, with nothing new', times.again / times.bare);
console.log(`building and sealing the file: ${ms(times.seal)}`);
console.log(`building the children's list: ${ms(times.roster)}`);
