// Measures the encrypted store in a real browser: node scripts/bench/store.mjs
import { measureInPage } from '../lib/measure-in-page.mjs';

const times = await measureInPage(new URL('./store-in-page.ts', import.meta.url), 'measureStore');
const ms = time => `${time.toFixed(0)} ms`;
const ratio = time => `${ms(time)}, ${(time / times.bare).toFixed(2)} times the bare work`;
console.log(`bare decryption and JSON of 5,000 records of 2 KB: ${ms(times.bare)}`);
console.log(`reading them from the store: ${ratio(times.list)} (goal: at most 1.50)`);
console.log(`looking them up by club: ${ratio(times.query)}`);
console.log(`storing 1,000 records in one transaction: ${ms(times.put)}`);
