import { SkillCheckSaveQueue } from '../../../data/assessment/save-queue.ts';
import { afterTap } from '../../runs/after-tap.ts';

/** Outlives the page: what it handed in is still written when another one is shown. */
export const skillCheckSaves = new SkillCheckSaveQueue(afterTap);
