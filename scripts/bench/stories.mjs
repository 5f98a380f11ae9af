// Measures what a shelf of stories costs the page's one thread: node scripts/bench/stories.mjs
import { timeWork } from './harness/time-work.mjs';

await timeWork('stories');
