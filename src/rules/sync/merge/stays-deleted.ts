import { countText, listText } from '../../../base/figure-text.ts';
import { LIST_NAMES } from '../cohort-state.ts';
import type { Merged, MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';

/**
 * Names what the bundle has but the club has deleted, as `1 child and 2 sessions`: somebody may open a backup
 * just to get that back. A phone's results say no more of a child than whose they are. Children without their
 * names, as a guardian may have taken back consent.
 */
export function staysDeleted(preview: Pick<MergePreview, 'bundle'>, merged: Merged): string | null {
  const incoming = incomingLists(preview.bundle);
  const { nextState } = merged;
  const removed = new Set(merged.removed_student_ids);
  const bearers = new Set(
    LIST_NAMES.flatMap(list =>
      incoming[list].map(record => 'student_id' in record && record.student_id),
    ),
  );
  const children = nextState.tombstones.filter(
    ({ student_id }) => bearers.has(student_id) && !removed.has(student_id),
  );
  const sessions = new Set([
    ...nextState.class_sessions.map(session => session.class_session_id),
    ...merged.removed_session_ids,
  ]);
  const counts = [
    [children.length, 'child', 'children'],
    [
      incoming.class_sessions.filter(session => !sessions.has(session.class_session_id)).length,
      'session',
      'sessions',
    ],
  ] as const;
  const named = counts.flatMap(([count, one, more]) => (count ? countText(count, one, more) : []));
  return named.length > 0 ? listText(named) : null;
}
