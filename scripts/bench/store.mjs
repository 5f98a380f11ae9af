// Measures the encrypted store in a real browser: node scripts/bench/store.mjs
import { measureInPage } from './harness/bench-page.mjs';
import { report } from './harness/goals.mjs';

const times = await measureInPage('store');
const ms = time => `${time.toFixed(0)} ms`;
console.log(`bare decryption and JSON of 5,000 records of 2 KB: ${ms(times.bare)}`);
// The goals are set for ratios, not milliseconds: 300 ms for the list against 200 ms bare gives
// 1.5, which depends less on how fast the machine is.
report('read', 'reading them from the store', times.list / times.bare);
report('read', 'looking them up by club', times.query / times.bare);
console.log(`storing 1,000 records in one transaction: ${ms(times.put)}`);
