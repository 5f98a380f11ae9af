// Measures the list of all songs in a real browser: node scripts/bench/songs.mjs
import { reportTimes } from './harness/bench-page.mjs';

await reportTimes('songs');
