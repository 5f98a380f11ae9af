import { SkillCheckSaveQueue } from '../../../data/assessment/save-queue.ts';
import { afterPaint } from '../../../ui/after-paint.ts';

/** Outlives the page: what it handed in is still written when another one is shown. */
export const skillCheckSaves = new SkillCheckSaveQueue(afterPaint);
