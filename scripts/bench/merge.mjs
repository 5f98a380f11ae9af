// Measures the import of a large club's backup in a real browser: node scripts/bench/merge.mjs
import { measureInPage } from '../lib/measure-in-page.mjs';

const times = await measureInPage(new URL('./merge-in-page.ts', import.meta.url), 'measureMerge');
const ms = time => `${time.toFixed(0)} ms`;
const ratio = time => `${ms(time)}, ${(time / times.bare).toFixed(2)} times the bare work`;
const size = `${times.records} records, a file of ${Math.round(times.bytes / 1024)} KB`;
console.log(`500 children and a year (${size}); the middle of several rounds:`);
console.log(`bare opening and storing of the same bytes: ${ms(times.bare)}`);
console.log(`opening, preview and merge into an empty device: ${ratio(times.first)} (goal: 2)`);
console.log(`the same again, with nothing new: ${ratio(times.again)} (goal: 1)`);
console.log(`building and sealing the file: ${ms(times.seal)}`);
console.log(`building the children's list: ${ms(times.roster)}`);
