// Measures a folder backup of a large club in a real browser: node scripts/bench/backup.mjs
import { measureInPage } from './harness/bench-page.mjs';

const { total, longestPause } = await measureInPage('backup');
console.log('A folder backup of 500 children and a year; the middle of several rounds:');
console.log(`from its start until the file is written: ${total.toFixed(0)} ms`);
console.log(`the longest that the page waits for it at once: ${longestPause.toFixed(0)} ms`);
