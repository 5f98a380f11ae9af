import { countText, listText } from '../../../base/figure-text.ts';
import type { Merged, MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';

/**
 * Names what the bundle has but the club has deleted, as `1 child and 2 sessions`: somebody may open a backup
 * just to get that back. Children without their names, as a guardian may have taken back consent.
 */
export function staysDeleted(preview: Pick<MergePreview, 'bundle'>, merged: Merged): string | null {
  const { students, class_sessions } = incomingLists(preview.bundle);
  const { nextState } = merged;
  const children = new Set([
    ...nextState.students.map(child => child.student_id),
    ...merged.removed_student_ids,
  ]);
  const sessions = new Set([
    ...nextState.class_sessions.map(session => session.class_session_id),
    ...merged.removed_session_ids,
  ]);
  const counts = [
    [students.filter(child => !children.has(child.student_id)).length, 'child', 'children'],
    [
      class_sessions.filter(session => !sessions.has(session.class_session_id)).length,
      'session',
      'sessions',
    ],
  ] as const;
  const named = counts.flatMap(([count, one, more]) => (count ? countText(count, one, more) : []));
  return named.length > 0 ? listText(named) : null;
}
