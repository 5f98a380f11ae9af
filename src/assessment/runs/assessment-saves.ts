import { AssessmentSaveQueue } from '../../data/assessment/save-queue.ts';
import { afterTap } from './after-tap.ts';

/** Shared by all run pages: what one page handed in is still written when another is shown. */
export const assessmentSaves = new AssessmentSaveQueue(afterTap);
