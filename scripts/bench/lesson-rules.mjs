// Measures what a command costs the lesson screen before it draws: node scripts/bench/lesson-rules.mjs
import { timeWork } from '../lib/time-work.mjs';

await timeWork('scripts/bench/lesson-rules-work.ts');
