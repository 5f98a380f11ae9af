import type { Student } from '../../../club/rules/student.ts';

/** The children on the mastery watch: a lead who decides on their move-up takes the flag off. */
export function masteryWatchIds(children: readonly Student[]): Set<string> {
  const watched = children.filter(
    child => child.mastery_watch && child.active_flags.includes('FLAG_PROMOTION_WATCH'),
  );
  return new Set(watched.map(child => child.student_id));
}
