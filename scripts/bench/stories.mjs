// Measures what a shelf of stories costs the page's one thread: node scripts/bench/stories.mjs
import { timeWork } from '../lib/time-work.mjs';

await timeWork('scripts/bench/stories-work.ts');
