import { AssessmentSaveQueue } from '../../data/assessment/assessment-save-queue.ts';
import { afterTap } from './after-tap.ts';
import { watchFailedSaves } from './failed-saves.ts';

/** Shared by all run pages: what one page handed in is still written when another is shown. */
export const assessmentSaves = new AssessmentSaveQueue(afterTap);

watchFailedSaves(
  assessmentSaves,
  ['/assess', '/assess/wave'],
  'Could not save a child’s assessment. Do not close the app.',
);
