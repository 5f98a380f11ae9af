import { SkillCheckSaveQueue } from '../../../data/assessment/skill-check-save-queue.ts';
import { afterTap } from '../../runs/after-tap.ts';
import { watchFailedSaves } from '../../runs/failed-saves.ts';

/** Outlives the page: what it handed in is still written when another one is shown. */
export const skillCheckSaves = new SkillCheckSaveQueue(afterTap);

watchFailedSaves(
  skillCheckSaves,
  ['/student/assess'],
  'Could not save a child’s skill check. Do not close the app.',
);
