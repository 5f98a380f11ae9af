// Measures what a command costs the lesson screen before it draws: node scripts/bench/lesson-rules.mjs
import { timeWork } from './harness/time-work.mjs';

await timeWork('lesson-rules');
