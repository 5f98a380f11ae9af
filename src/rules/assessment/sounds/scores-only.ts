import type { Assessment } from '../placement/assessment-record.ts';
import { isRealAssessment } from '../placement/latest-results.ts';

/** A placement whose letter sounds another device kept: results travel as scores. */
export function isScoresOnly(record: Assessment): boolean {
  return isRealAssessment(record) && !record.has_marks && Boolean(record.subtasks.letter_sounds);
}

/** Why a child who was scored in class can have no result for any sound. */
export const OTHER_SCORES_TEXT =
  'Other class scores, such as blending or grammar, are in the child’s record.';

/** Why such placements are missing among the sounds, and how they get there. */
export function scoresOnlyText(placements: number): string {
  return `Not counted here: placements from other devices (${placements}). They came as scores, without each letter. To count them, save a backup file there (Data › Export › Everything) and import it on this device.`;
}
