// Measures the club screen from a key to its picture, on a projector: node scripts/bench/club-screen.mjs
import { PROJECTOR, reportTimes } from './harness/bench-page.mjs';

await reportTimes('club-screen', PROJECTOR);
