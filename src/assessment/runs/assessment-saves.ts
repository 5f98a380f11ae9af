import { AssessmentSaveQueue } from '../../data/assessment/save-queue.ts';
import { afterPaint } from '../../ui/after-paint.ts';

/** Shared by all run pages: what one page handed in is still written when another is shown. */
export const assessmentSaves = new AssessmentSaveQueue(afterPaint);
