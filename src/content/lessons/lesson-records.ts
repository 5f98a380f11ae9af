import type { LessonRecord } from '../../rules/lessons/records/lesson-record.ts';
import { G1W1 } from './units/g1w1.ts';
import { G1W2 } from './units/g1w2.ts';
import { G1W3 } from './units/g1w3.ts';
import { G1W4 } from './units/g1w4.ts';
import { G2W1 } from './units/g2w1.ts';
import { G2W2 } from './units/g2w2.ts';
import { G2W3 } from './units/g2w3.ts';
import { G2W4 } from './units/g2w4.ts';
import { G3W1 } from './units/g3w1.ts';
import { G3W2 } from './units/g3w2.ts';
import { G3W3 } from './units/g3w3.ts';
import { G3W4 } from './units/g3w4.ts';
import { G4W1 } from './units/g4w1.ts';
import { G4W2 } from './units/g4w2.ts';
import { G4W3 } from './units/g4w3.ts';
import { G4W4 } from './units/g4w4.ts';
import { G5W1 } from './units/g5w1.ts';
import { G5W2 } from './units/g5w2.ts';
import { G5W3 } from './units/g5w3.ts';
import { G5W4 } from './units/g5w4.ts';
import { G6W1 } from './units/g6w1.ts';
import { G6W2 } from './units/g6w2.ts';
import { G6W3 } from './units/g6w3.ts';
import { INTRO } from './units/intro.ts';

/** The weekly lessons in teaching order. The review of group 6 and all of group 7 have none. */
// biome-ignore format: one line for each group of sounds.
export const LESSON_RECORDS: readonly LessonRecord[] = [
  INTRO,
  G1W1, G1W2, G1W3, G1W4,
  G2W1, G2W2, G2W3, G2W4,
  G3W1, G3W2, G3W3, G3W4,
  G4W1, G4W2, G4W3, G4W4,
  G5W1, G5W2, G5W3, G5W4,
  G6W1, G6W2, G6W3,
];
